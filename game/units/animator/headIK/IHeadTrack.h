#pragma once
#include "engine/base/Delegate.h"
#include "engine/base/Vector.h"

namespace engine {
class Collider;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

class HeadLookTarget;

/// Turns a unit's head and chest towards what it is looking at.
class IHeadTrack {
public:
    virtual ~IHeadTrack() = default;
    virtual void Setup(Delegate<bool()> activateCondition) = 0;
    /// Runs after the animator. If not a full update, it only repeats the last turn.
    virtual void UpdateHeadTrack(bool isFullUpdate) = 0;
    virtual bool FreezeLookPoint() const = 0;
    virtual void SetFreezeLookPoint(bool freeze) = 0;
    virtual bool IgnoreSmooth() const = 0;
    virtual void SetIgnoreSmooth(bool ignore) = 0;
    virtual void LerpOffset(Vector2 spineOffset, Vector2 headOffset) = 0;
    virtual void LerpOffset(Vector2 spineOffset, Vector2 headOffset, float lerp) = 0;
    virtual void OnDetect(Collider& other) = 0;
    virtual void OnLost(Collider& other) = 0;
    virtual void SetAlwaysFollowCamera(bool follow) = 0;
    virtual void SetLookTarget(HeadLookTarget* target, bool priority) = 0;
    virtual void SetSimpleTarget(Transform* target) = 0;
    virtual void RemoveSimpleTarget() = 0;
    virtual void SetTemporaryLookPoint(Vector3 point, float time) = 0;  // s
};

}  // namespace game
