#pragma once
#include "engine/loop/Routine.h"
#include "game/units/UnitComponent.h"
#include "game/units/acrobatics/AcrobaticProbes.h"
#include "game/units/acrobatics/IAcrobatics.h"

namespace game {

struct AcrobaticsConfig;
class IActiveSkill;
class IWeaponController;

/// Turns a press of the jump button into the right move for the place: over a low obstacle, up to a ledge, or just up.
/// The player also vaults and climbs automatically when he runs against something suitable.
class UnitAcrobatics : public UnitComponent, public IAcrobatics {
public:
    IAcrobaticsConfiguration* Config() const override;
    IReadOnlyReactiveProperty<bool>& CanJump() override { return _canJump; }
    bool IsPerformAction() const override { return _isPerformAction; }
    bool TryJump() override;
    void Reset() override;
    void SetIsFlying(bool isFlying) override { _isFlying = isFlying; }

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    class PerformActionToggle;
    class HideWeaponToggle;
    IWeaponController* Weapon() const;
    bool HidesWeapon() const;
    bool MovesOn() const;
    bool Faces(Vector3 normal) const;
    void TryAutoJumpOverObstacle();
    void TryAutoPullUp();
    void UpdateStandstillPullUpState();
    void UpdateJumpOverObstacleState();
    Routine BaseJumpRoutine();
    Routine JumpOverObstacleRoutine(JumpOverObstacleState obstacle);
    Routine StandstillPullUpRoutine();

    AcrobaticsConfig* config = nullptr;
    ICoroutineContainer* _acrobaticRoutine = nullptr;
    IActiveSkill* _basicJump = nullptr;
    IActiveSkill* _pullUp = nullptr;
    IActiveSkill* _jumpOverObstacle = nullptr;
    PullUpState _pullUpState;
    JumpOverObstacleState _jumpOverObstacleState;
    bool _isPerformAction = false;
    bool _isFlying = false;
    ReactiveProperty<bool> _canJump;

    DESCRIBED(UnitAcrobatics)
};

}  // namespace game
