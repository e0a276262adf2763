#pragma once
#include <vector>

#include "game/units/damage/DestroyableProps.h"

namespace game {

/// A helicopter that needs no air: it follows somebody, hangs over a place while people come down from it, and flies
/// off. Shot down, it falls.
class FakeHelicopter : public DestroyableProps {
public:
    static constexpr float NoiseSpeed = 0.1f, NoiseStrength = 0.2f;
    static constexpr float ChangeSpeedForce = 10;  // m/s²
    static constexpr float ChangeRotationForce = 1, ChangeAccelerationForce = 1;
    static constexpr float MaxTiltAngle = 20;  // degrees

    Event<>& OnSetFree() { return _onSetFree; }
    Event<FakeHelicopter*>& OnHandleDestroy() { return _onHandleDestroy; }

    float Speed() const { return _speed; }  // m/s
    float TargetHeight() const { return _targetHeight; }
    void SetTargetHeight(float height) { _targetHeight = height; }  // of the world, metres
    void SetRadiusToTarget(float radius) { _radiusToTarget = radius; }
    void SetTargetTransform(Transform* target) { _targetTransform = target; }
    bool IsFree() const { return !_isFreeze && !_targetTransform; }
    bool IsFreeze() const { return _isFreeze; }
    void SetIsFreeze(bool isFreeze);  // it hangs where it is
    void SetFree();                   // it flies straight on, and is gone after a while
    Vector3 Position() const { return (_targetTransform ? *_targetTransform : GetTransform()).Position(); }
    const std::vector<Ref<Transform>>& DropUnitPoints() const { return dropUnitPoints; }
    bool IsUnitsSpawned = false;

    void StartDestroyActions() override;
    void OnReturned() override;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnRestore() override;

private:
    Vector3 TargetPosition() const;
    void TurnBlades();
    float Move();  // the share of its full turn towards the target
    void Turn(float share);

    float helicopterMaxSpeed = 30;  // m/s
    Ref<Transform> blades;
    float bladesDegreesPerSecond = 780;
    float timeToReturn = 8;                                 // s
    std::vector<Ref<SceneObject>> switchActiveGameObjects;  // the opposite while it is destroyed
    std::vector<Ref<Transform>> dropUnitPoints;

    Vector3 _accelerationDirection{0}, _velocity{0}, _accelNoiseOffset{0};
    float _currentBladesDps = 0;
    float _returnTime = 0;  // game time
    std::vector<bool> _defaultActive;
    bool _isFreeze = false;
    Vector3 _freezePosition{0};
    float _speed = 0, _targetHeight = 25, _radiusToTarget = 25;
    Ref<Transform> _targetTransform;
    Event<> _onSetFree;
    Event<FakeHelicopter*> _onHandleDestroy;

    DESCRIBED(FakeHelicopter)
};

}  // namespace game
