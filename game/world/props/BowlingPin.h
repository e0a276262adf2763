#pragma once
#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"

namespace engine {
class RigidBody;
}

namespace game {
using namespace engine;

/// A place that a player thrown out of a car should land at.
class TargetForThrowPlayer : public Component {
public:
    virtual Vector3 Position() const;
    virtual bool IsActive() const;

    DESCRIBED(TargetForThrowPlayer)
};

/// A pin that can fall once; when the car restarts, the pin is put back or removed.
class BowlingPin : public TargetForThrowPlayer {
public:
    Event<>& OnKnockedAction() { return _onKnockedAction; }
    bool IsFalling() const;
    void Knock();  // whatever state it is in
    void OnResetCar();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Task<> ResetAndSleepAsync();

    float minDotForKnocked = 0.5f;            // cosine of its tilt
    float minDistanceForKnock = 2;            // m from its place
    float minAngularVelocityForFall = 0.01f;  // (rad/s)²
    bool _isKnocked = false;
    bool _isBeingStoodUp = false;  // by the next physics step
    RigidBody* _body = nullptr;
    Vector3 _initialPosition{0};
    Quaternion _initialRotation{1, 0, 0, 0};
    Event<> _onKnockedAction;

    DESCRIBED(BowlingPin)
};

}  // namespace game
