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

/// Where a player who is thrown out of a car would like to land.
class TargetForThrowPlayer : public Component {
public:
    virtual Vector3 Position() const;
    virtual bool IsActive() const;

    DESCRIBED(TargetForThrowPlayer)
};

/// A pin that falls once; it is put back or taken away when the car starts anew.
class BowlingPin : public TargetForThrowPlayer {
public:
    Event<>& OnKnockedAction() { return _onKnockedAction; }
    bool IsFalling() const;
    void Knock();  // whatever it does
    void OnResetCar();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Task<> ResetAndSleepAsync();

    float minDotForKnocked = 0.5f;            // of its axis with the upright
    float minDistanceForKnock = 2;            // m from its place
    float minAngularVelocityForFall = 0.01f;  // (rad/s)²
    bool _isKnocked = false;
    RigidBody* _body = nullptr;
    Vector3 _initialPosition{0};
    Quaternion _initialRotation{1, 0, 0, 0};
    Event<> _onKnockedAction;

    DESCRIBED(BowlingPin)
};

}  // namespace game
