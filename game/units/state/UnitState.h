#pragma once
#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "game/units/attributes/UnitAttributesState.h"
#include "game/units/state/IUnitState.h"

namespace game {

class IUnitSettings;

/// Many of its flags follow the unit's attributes and aren't written anywhere else.
class UnitState final : public Lifetime, public IUnitState {
public:
    UnitState(IUnit* unit, IUnitSettings* settings);

    IUnitAttributesState* Attributes() const override { return _attributes.get(); }
    IReadOnlyReactiveProperty<int>& Health() override { return _health; }
    IReadOnlyReactiveProperty<int>& HealthLimit() override { return _healthLimit; }
    IReadOnlyReactiveProperty<bool>& InBattle() override { return _inBattle; }
    IReadOnlyReactiveProperty<float>& AbsorbHealth() override { return _absorbHealth; }
    Event<IVehicle*, bool>& OnIsInVehicleChanged() override { return _onIsInVehicleChanged; }
    Transform* WalkingSurface() const override { return _walkingSurface.Get(); }
    void SetWalkingSurface(Transform* surface) override { _walkingSurface = surface; }
    VehicleInputState& VehicleInput() override { return _vehicleInput; }
    FightInputState& FightInput() { return _fightInput; }
    IVehicle* ForceSeatVehicle() const override { return _forceSeatVehicle.Get(); }
    void SetForceSeatVehicle(IVehicle* vehicle) override;
    IVehicle* CurrentVehicle() const override { return _currentVehicle.Get(); }
    IUnit* FightUnit() const override { return _fightUnit.Get(); }
    void SetFightUnit(IUnit* unit) override;
    IVehicleSeatPlace* CurrentVehicleSeat() const override { return _currentVehicleSeat.Get(); }
    void SetCurrentVehicleSeat(IVehicleSeatPlace* seat) override;
    game::RopeObject* RopeObject() const override { return _ropeObject.Get(); }
    float HealthNormalized() const override;
    bool IsOnGround() const override { return _isOnGround; }
    bool IsOnRope() const override { return _isOnRope; }
    bool IsDead() const override { return _isDead; }
    bool IsInvisible() const override { return _isInvisible; }
    bool DisableSkillInput() const override { return _disableSkillInput || _inputHolds > 0; }
    void SetDisableSkillInput(bool disable) override { _disableSkillInput = disable; }
    bool DisableMovementInput() const override { return _disableMovementInput || _inputHolds > 0; }
    void SetDisableMovementInput(bool disable) override { _disableMovementInput = disable; }
    Subscription HoldInput() override;
    bool IsSitting() const override { return _isSitting; }
    bool IsCinematicPlaying() const override { return _isCinematicPlaying; }
    Vector2 PureStickDirection() const override { return _pureStickDirection; }
    void SetPureStickDirection(Vector2 direction) override { _pureStickDirection = direction; }
    Vector2 StickDirection() const override { return _stickDirection; }
    void SetStickDirection(Vector2 direction) override { _stickDirection = direction; }
    Vector2 MoveDirection() const override { return _moveDirection; }
    void SetMoveDirection(Vector2 direction) override { _moveDirection = direction; }
    Vector2 LookDirection() const override { return _lookDirection; }
    void SetLookDirection(Vector2 direction) override { _lookDirection = direction; }
    Vector2 LookDirectionOverride() const override { return _lookDirectionOverride; }
    void SetLookDirectionOverride(Vector2 direction) override { _lookDirectionOverride = direction; }
    bool HasArgo() const override { return _hasArgo; }
    void SetHasArgo(bool hasAggro) override { _hasArgo = hasAggro; }
    bool CanUseSkills() const override { return _canUseSkills; }
    bool InVehicle() const override { return _isInVehicle; }
    bool LockLeaveFromVehicle() const override { return _lockLeaveFromVehicle; }
    void SetLockLeaveFromVehicle(bool lock) override { _lockLeaveFromVehicle = lock; }
    bool IsInShootingRange() const override { return _isInShootingRange; }
    bool SitToVehicleRequested() const override { return _sitToVehicleRequested; }
    bool IsAim() const override { return _isAim; }
    bool IgnoreIKFromAnimator() const override { return _ignoreIKFromAnimator; }
    float AttractivenessAsTarget() const override { return _attractivenessAsTarget; }
    void SetAttractivenessAsTarget(float value) override { _attractivenessAsTarget = value; }
    bool IsIgnoreSupportHandIK() const override { return _isIgnoreSupportHandIK; }
    float LastActionTime() const override { return _lastActionTime; }
    bool IsStrafe() const override { return _isStrafe; }
    void SetIsStrafe(bool isStrafe) override { _isStrafe = isStrafe; }
    bool IsSprint() const override { return _isSprint; }
    void SetIsSprint(bool isSprint) override { _isSprint = isSprint; }
    bool IsSprintRequested() const override { return _isSprintRequested; }
    void SetIsSprintRequested(bool isRequested) override { _isSprintRequested = isRequested; }
    float InputMagnitude() const override { return _inputMagnitude; }
    void SetInputMagnitude(float magnitude) override { _inputMagnitude = magnitude; }
    bool IsInitializing() const override { return _isInitializing; }
    bool IsTornadoChallenge() const override { return _isTornadoChallenge; }
    float MoveSpeedMagnitudeLimit() const override { return _moveSpeedMagnitudeLimit; }
    void SetMoveSpeedMagnitudeLimit(float limit) override { _moveSpeedMagnitudeLimit = limit; }
    bool SpendEnergy() const override { return _spendEnergy; }
    void SetSpendEnergy(bool spend) override { _spendEnergy = spend; }
    float NextAvailableTornadoGrab() const override { return _nextAvailableTornadoGrab; }
    void SetNextAvailableTornadoGrab(float time) override { _nextAvailableTornadoGrab = time; }
    bool ForceKeepRagdoll() const override { return _forceKeepRagdoll; }

    void InitHealthLimit(int maxHp) override;
    void ReceiveHealth(int health) override;
    void SpendHealth(int health) override;
    void SetHealth(int newHealth) override { _health.SetValue(newHealth); }
    void SetAbsorbHealth(float amount) override;
    void UpdateAnimatorState(IUnitAnimator* unitAnimator) override;
    void ActionTriggered() override;
    void SetVehicle(IVehicle* vehicle) override;
    void SetRope(game::RopeObject* ropeObject) override;
    void Reset() override {}  // its attributes are reset; whoever set a value must restore it

private:
    void Mirror(const UnitAttribute& attribute, bool& flag, bool isOpposite = false);

    Owned<UnitAttributesState> _attributes;
    ReactiveProperty<int> _health, _healthLimit;
    ReactiveProperty<bool> _inBattle;
    ReactiveProperty<float> _absorbHealth;
    Event<IVehicle*, bool> _onIsInVehicleChanged;
    Ref<Transform> _walkingSurface;
    VehicleInputState _vehicleInput;
    FightInputState _fightInput;
    Ref<IVehicle> _forceSeatVehicle, _currentVehicle;
    Ref<IUnit> _fightUnit;
    Ref<IVehicleSeatPlace> _currentVehicleSeat;
    Ref<game::RopeObject> _ropeObject;
    Vector2 _pureStickDirection{0}, _stickDirection{0}, _moveDirection{0};
    Vector2 _lookDirection{0}, _lookDirectionOverride{0};
    float _attractivenessAsTarget = 1;
    float _lastActionTime = 0;
    float _inputMagnitude = 0;
    float _moveSpeedMagnitudeLimit = 1.5f;
    float _nextAvailableTornadoGrab = 0;
    bool _disableSkillInput = false, _disableMovementInput = false, _lockLeaveFromVehicle = false;
    int _inputHolds = 0;
    bool _ignoreIKFromAnimator = false, _isIgnoreSupportHandIK = false, _isOnRope = false;
    bool _isStrafe = false, _isSprint = false, _isSprintRequested = false, _spendEnergy = false;
    // These follow the attributes.
    bool _sitToVehicleRequested = false, _isInVehicle = false, _isOnGround = false, _isCinematicPlaying = false;
    bool _hasArgo = false, _canUseSkills = false, _isAim = false, _isDead = false, _isInitializing = false;
    bool _isInvisible = false, _isTornadoChallenge = false, _isInShootingRange = false, _forceKeepRagdoll = false;
    bool _isSitting = false;
    Subscriptions _disposables;
};

}  // namespace game
