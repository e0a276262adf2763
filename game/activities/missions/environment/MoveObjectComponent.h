#pragma once
#include <utility>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

enum class TransformLoopType {
    Repeat,    // jumps from the last anchor back to the first
    PingPong,  // back and forth
    Loop,      // in a circle
};
DESCRIBE_ENUM(TransformLoopType, Repeat, PingPong, Loop)

/// Moves an object along its anchors while enabled.
class MoveObjectComponent : public Component {
protected:
    void OnEnabled() override;

private:
    Routine MoveRoutine();
    Routine Leg(int from, int to);
    std::pair<int, int> NextPair() const;

    float startDelay = 0;  // s
    Transform* movingObject = nullptr;
    float moveSpeed = 1;  // m/s
    TransformLoopType loopType = TransformLoopType::Repeat;
    AnimationCurve easingCurve = AnimationCurve::Linear();  // for one leg: maps time to distance, both 0 to 1
    float pauseDuration = 0;                                // s, after each leg
    std::vector<Transform*> anchors;                        // with the same parent as the moving object
    int _currentIndex = 0, _nextIndex = 1;

    DESCRIBED(MoveObjectComponent)
};

}  // namespace game
