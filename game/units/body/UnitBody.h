#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "game/common/scene/ISimplifyCalculationHandler.h"
#include "game/units/UnitComponent.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/body/TransformMover.h"

namespace engine {
struct ControllerHit;
}

namespace game {

class UnitBody : public UnitComponent, public IUnitBody, public ISimplifyCalculationHandler {
public:
    Event<SceneObject*>& CollisionEnterInvoked() override { return _collisionEnterInvoked; }
    engine::Transform* Transform() const override;
    Vector3 Forward() const override;
    void SetForward(Vector3 forward) override;
    Vector3 Up() const override;
    Vector3 ColliderCenter() const override { return Position() + _halfHeight; }
    Vector3 AimPoint() const override;
    Vector3 Position() const override;
    Vector3 StartFallingPosition() const override { return _startFallingPosition; }
    void SetStartFallingPosition(Vector3 position) { _startFallingPosition = position; }
    engine::CharacterController* CharacterController() const override { return characterController.Get(); }
    bool IsGrounded() const override;
    bool TouchesGround() const override;
    float Radius() const override { return _radius; }
    void SetRadius(float radius) override;
    float Height() const override { return _height; }
    Vector3 Velocity() const override { return _velocity; }
    void SetVelocity(Vector3 velocity) override { _velocity = velocity; }
    float CalculatedMaxFallSpeed() const override { return _calculatedMaxFallSpeed; }
    bool Gravity() const override { return _gravity; }
    void SetGravity(bool gravity) override;
    Vector3 DetectedGroundPosition() const override { return _detectedGroundPosition; }
    void SetDetectedGroundPosition(Vector3 position) override { _detectedGroundPosition = position; }

    void SetColliderSize(const CharacterControllerConfig& cfg) override;
    void RestoreCollider() override { SetColliderSize(baseCollider); }
    void ApplyVelocity(float deltaTime) override;
    void ApplyVerticalVelocity(float deltaTime) override;
    void ApplyGravity(float deltaTime) override;
    void ForceMoveTo(Vector3 position) override { Move(position - Position()); }
    void MoveWithRoot(Vector3 rootPosition, Vector3 offset) override;
    void MoveTo(Vector3 newPosition) override;
    void Move(Vector3 offset) override;
    void MoveBodyToAnimator() override {}
    void MoveAnimatorToBody() override;
    void MoveToAnimator() override;

    void SetSimplificationLevel(int level) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;
    void OnContactStarted(const Contact& contact) override;

private:
    void UpdateMaxFallSpeed();
    void UpdateFallingStart();
    void OnTouched(const ControllerHit& hit);

    CharacterControllerConfig baseCollider{{0, 0.9f, 0}, 0.3f, 1.8f};
    Ref<engine::CharacterController> characterController;
    bool enableOverlapRecovery = true;

    TransformMover _transformMover{this};
    bool _isStartFalling = false;  // stored, but no landing has used it yet
    Event<SceneObject*> _collisionEnterInvoked;
    bool _useTransformMovement = false;
    Vector3 _startFallingPosition{0};
    Subscriptions _disposables;
    float _radius = 0, _height = 0;  // m in the world
    Vector3 _halfHeight{0};
    bool _gravity = true;
    Vector3 _velocity{0};       // m/s
    Vector3 _slipDirection{0};  // off the head of somebody he has landed on
    float _calculatedMaxFallSpeed = 0;
    Vector3 _detectedGroundPosition{0};

    DESCRIBED(UnitBody)
};

}  // namespace game
