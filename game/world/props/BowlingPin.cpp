/*
 * Detects when a pin has been knocked over and puts a standing one back in its place. The start
 * step records the body's pose, and updates compare the pin with it until a tilt or shift past the
 * limit marks it as knocked and raises the event. A car reset then hides a knocked pin and stands
 * up any other.
 */
#include "game/world/props/BowlingPin.h"

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace game {

DESCRIBE(TargetForThrowPlayer)
DESCRIBE_DERIVED(BowlingPin, TargetForThrowPlayer, minDotForKnocked, minDistanceForKnock, minAngularVelocityForFall)

Vector3 TargetForThrowPlayer::Position() const { return GetTransform().Position(); }
bool TargetForThrowPlayer::IsActive() const { return Object().IsActiveInHierarchy(); }

void BowlingPin::OnStart() {
    _body = Object().Get<RigidBody>();
    _initialPosition = _body->Position();
    _initialRotation = _body->Rotation();
    ResetAndSleepAsync().Forget();
}

Task<> BowlingPin::ResetAndSleepAsync() {
    // While this is set, updates do not judge the pin, which may still lean until the physics step
    // is over.
    _isBeingStoodUp = true;
    co_await AfterPhysicsStep{};
    _body->SetPosition(_initialPosition);
    _body->SetRotation(_initialRotation);
    _body->SetVelocity(Vector3{0});
    _body->SetAngularVelocity(Vector3{0});
    _body->Sleep();
    _isBeingStoodUp = false;
}

void BowlingPin::OnUpdate() {
    if (_isKnocked || _isBeingStoodUp) return;
    // With the default of 0.5, the pin counts as knocked once it leans more than 60 degrees.
    const bool isTilted = GetTransform().Up().y < minDotForKnocked;
    const Vector3 way = GetTransform().Position() - _initialPosition;
    if (isTilted || SquaredLength(way) > minDistanceForKnock * minDistanceForKnock) Knock();
}

void BowlingPin::Knock() {
    _isKnocked = true;
    _onKnockedAction();
}

bool BowlingPin::IsFalling() const {
    return !_isKnocked && SquaredLength(_body->AngularVelocity()) > minAngularVelocityForFall;
}

void BowlingPin::OnResetCar() {
    if (_isKnocked) {
        Object().SetActive(false);
    } else {
        ResetAndSleepAsync().Forget();
    }
}

}  // namespace game
