#pragma once
#include "engine/base/Event.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Subscription.h"
#include "engine/base/Vector.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IUnit;
class IUnitAnimator;
class IUnitAttributesState;
class IVehicle;
class IVehicleSeatPlace;
class RopeObject;

struct FightInputState {
    Vector2 Input{0};
};
struct VehicleInputState {
    Vector2 Input{0};
    bool Break = false;
    bool Attack = false;
};

/// A unit's current state and intentions. Directions are horizontal: x and z of the world.
class IUnitState {
public:
    virtual ~IUnitState() = default;
    virtual IUnitAttributesState* Attributes() const = 0;
    virtual IReadOnlyReactiveProperty<int>& Health() = 0;
    virtual IReadOnlyReactiveProperty<int>& HealthLimit() = 0;
    virtual IReadOnlyReactiveProperty<bool>& InBattle() = 0;
    virtual IReadOnlyReactiveProperty<float>& AbsorbHealth() = 0;
    virtual Event<IVehicle*, bool>& OnIsInVehicleChanged() = 0;  // true: it has got into that vehicle

    virtual Transform* WalkingSurface() const = 0;
    virtual void SetWalkingSurface(Transform* surface) = 0;
    virtual VehicleInputState& VehicleInput() = 0;
    virtual IVehicle* ForceSeatVehicle() const = 0;
    virtual void SetForceSeatVehicle(IVehicle* vehicle) = 0;
    virtual IVehicle* CurrentVehicle() const = 0;
    virtual IUnit* FightUnit() const = 0;
    virtual void SetFightUnit(IUnit* unit) = 0;
    virtual IVehicleSeatPlace* CurrentVehicleSeat() const = 0;
    virtual void SetCurrentVehicleSeat(IVehicleSeatPlace* seat) = 0;
    virtual game::RopeObject* RopeObject() const = 0;

    virtual float HealthNormalized() const = 0;  // 0 to 1
    virtual bool IsOnGround() const = 0;
    virtual bool IsOnRope() const = 0;
    virtual bool IsDead() const = 0;
    virtual bool IsInvisible() const = 0;
    virtual bool DisableSkillInput() const = 0;
    virtual void SetDisableSkillInput(bool disable) = 0;
    virtual bool DisableMovementInput() const = 0;
    virtual void SetDisableMovementInput(bool disable) = 0;
    /// Disables both until the subscription ends, whatever others set meanwhile.
    virtual Subscription HoldInput() = 0;
    virtual bool IsSitting() const = 0;
    virtual bool IsCinematicPlaying() const = 0;

    virtual Vector2 PureStickDirection() const = 0;
    virtual void SetPureStickDirection(Vector2 direction) = 0;
    virtual Vector2 StickDirection() const = 0;
    virtual void SetStickDirection(Vector2 direction) = 0;
    virtual Vector2 MoveDirection() const = 0;
    virtual void SetMoveDirection(Vector2 direction) = 0;
    virtual Vector2 LookDirection() const = 0;
    virtual void SetLookDirection(Vector2 direction) = 0;
    virtual Vector2 LookDirectionOverride() const = 0;
    virtual void SetLookDirectionOverride(Vector2 direction) = 0;

    virtual bool HasArgo() const = 0;
    virtual void SetHasArgo(bool hasAggro) = 0;
    virtual bool CanUseSkills() const = 0;
    virtual bool InVehicle() const = 0;
    virtual bool LockLeaveFromVehicle() const = 0;
    virtual void SetLockLeaveFromVehicle(bool lock) = 0;
    virtual bool IsInShootingRange() const = 0;
    virtual bool SitToVehicleRequested() const = 0;
    virtual bool IsAim() const = 0;
    virtual bool IgnoreIKFromAnimator() const = 0;
    virtual float AttractivenessAsTarget() const = 0;
    virtual void SetAttractivenessAsTarget(float value) = 0;
    virtual bool IsIgnoreSupportHandIK() const = 0;
    virtual float LastActionTime() const = 0;  // game time, seconds
    virtual bool IsStrafe() const = 0;
    virtual void SetIsStrafe(bool isStrafe) = 0;
    virtual bool IsSprint() const = 0;
    virtual void SetIsSprint(bool isSprint) = 0;
    virtual bool IsSprintRequested() const = 0;
    virtual void SetIsSprintRequested(bool isRequested) = 0;
    virtual float InputMagnitude() const = 0;
    virtual void SetInputMagnitude(float magnitude) = 0;
    virtual bool IsInitializing() const = 0;
    virtual bool IsTornadoChallenge() const = 0;
    virtual float MoveSpeedMagnitudeLimit() const = 0;
    virtual void SetMoveSpeedMagnitudeLimit(float limit) = 0;
    virtual bool SpendEnergy() const = 0;
    virtual void SetSpendEnergy(bool spend) = 0;
    virtual float NextAvailableTornadoGrab() const = 0;  // game time, seconds
    virtual void SetNextAvailableTornadoGrab(float time) = 0;
    virtual bool ForceKeepRagdoll() const = 0;

    virtual void InitHealthLimit(int maxHp) = 0;  // sets both health and its limit
    virtual void ReceiveHealth(int health) = 0;   // up to the limit
    virtual void SpendHealth(int health) = 0;     // down to 0
    virtual void SetHealth(int newHealth) = 0;    // ignoring the limit
    virtual void SetAbsorbHealth(float amount) = 0;
    virtual void UpdateAnimatorState(IUnitAnimator* unitAnimator) = 0;
    virtual void ActionTriggered() = 0;
    virtual void SetVehicle(IVehicle* vehicle) = 0;
    virtual void SetRope(game::RopeObject* ropeObject) = 0;
    virtual void Reset() = 0;
};

}  // namespace game
