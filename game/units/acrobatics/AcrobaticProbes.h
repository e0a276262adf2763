#pragma once
#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

class ICoroutineContainer;

/// The last low obstacle found in front of a unit, for it to jump over.
struct JumpOverObstacleState {
    bool HasValidObstacle = false;
    Vector3 ObstacleForwardNormal{0};   // of the near side, pointing at the unit
    Vector3 ObstacleVerticalNormal{0};  // of the top
    Vector3 ObstacleStartCorner{0};     // at the height of the top
    Vector3 ObstacleEndCorner{0};       // at the height of the top
    Ref<Transform> Obstacle;
};

/// The last ledge found in front of a unit, for it to climb.
struct PullUpState {
    bool IsAvailableStandstill = false;
    bool IsAvailableAir = false;
    Vector3 WallNormal{0};
    Vector3 WallPoint{0};
    Vector3 WallSurfacePoint{0};  // on the ledge
    Ref<Transform> Wall;
};

struct AcrobaticUtility {
    /// Calls the action once the transform has moved by `tolerance` metres. Stops anything that the container was
    /// running.
    static void CheckTransformMovement(ICoroutineContainer& container, Transform* transform, Delegate<void()> action,
                                       float tolerance);
};

}  // namespace game
