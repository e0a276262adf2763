#pragma once
#include "engine/base/Vector.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

/// The node that the cameras follow, and the direction it looks in.
class IPlayerTransformFollower {
public:
    virtual ~IPlayerTransformFollower() = default;
    virtual Transform* FollowTransform() const = 0;
    virtual bool IsActive() const = 0;
    virtual void SetIsActive(bool isActive) = 0;  // false: it follows without turning
    virtual Vector3 BaseForward() const = 0;
    virtual void SetBaseForward(Vector3 forward) = 0;
    virtual Vector3 InputContribution() const = 0;           // degrees
    virtual void SetInputContribution(Vector3 degrees) = 0;  // degrees
    virtual Vector3 RecoilContribution() const = 0;
    virtual void SetRecoilContribution(Vector3 degrees) = 0;
    virtual void SetOffset(Vector3 offset) = 0;  // from the player, in the player's own axes
    virtual void SetVerticalConstrainAngles(float min, float max) = 0;
    virtual void Reset() = 0;
    virtual void LookAtPlayerForward() = 0;  // after the player was teleported
    virtual void SetCameraForward(Vector3 forward) = 0;
};

}  // namespace game
