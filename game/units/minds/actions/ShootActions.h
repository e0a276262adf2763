#pragma once
#include <optional>

#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"
#include "game/units/minds/actions/NpcAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace engine {
class Transform;
}

namespace game {

class DamageObject;
class IUnit;
struct WeaponUsageConfig;

/// One attack: aims, fires a burst, and strikes anyone who comes too close. Only some may attack at once; the others
/// first aim past their enemy.
class AbstractShootToTargetAction : public NpcAction {
public:
    explicit AbstractShootToTargetAction(INpcAttackersRepository* npcAttackersRepository)
        : _npcAttackersRepository(npcAttackersRepository) {}
    void SetDataProvider(AgentRuntimeDataProvider* dataProvider) override;
    void ExitPlan(IAgent*, const WorldState&, AgentRuntimeDataProvider*) override { TryReleaseAttackSlot(); }
    void InterruptPlan(IAgent*, const WorldState&, AgentRuntimeDataProvider*) override { TryReleaseAttackSlot(); }
    void RequestInterruption() override;

protected:
    bool CanRun() const override;
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override { return _currentState; }
    void OnFinish() override;
    void OnDispose() override;

private:
    enum class Stage { Aim, Shoot, CounterAttack };
    Routine ShootRoutine();
    Routine AimStageRoutine();
    Routine ShootStageRoutine();
    Routine CounterAttackStageRoutine();
    /// Its movement while aiming.
    struct WayToShoot {
        float Start = 0, NextLook = 0;  // game time
        bool IsBlocked = false;         // something is in the way
        Vector3 Open{0};                // if so, a place with a clear shot
        std::optional<Vector3> Aside;   // a place away from fellow attackers
    };
    void LookForWayToShoot(WayToShoot& way, Vector3 point) const;
    void FollowWayToShoot(WayToShoot& way, Vector3 point) const;
    void AimAt(Vector3 point) const;
    void MakeRoom() const;
    void Stop();
    void TryReserveAttackSlot();
    void TryReleaseAttackSlot();
    const Transform& GetTargetTransform() const;
    Vector3 GetTargetPosition() const;
    bool IsTargetCloseDistance() const;
    Vector3 OpenPlace() const;
    std::optional<Vector3> PlaceAside(Vector3 enemy) const;
    int GetBurstLength() const;
    void AnimatorEventsListener(const std::string& event);

    INpcAttackersRepository* _npcAttackersRepository;
    Routine _shootRoutine;
    ActionProgressState _currentState = ActionProgressState::Fail;
    IWeaponController* _weaponController = nullptr;
    Stage _stage = Stage::Aim;
    const DamageObject* _selectedCounterAttack = nullptr;  // nullptr: it has none
    Ref<IUnit> _unit, _target;
    const WeaponUsageConfig* _data = nullptr;
    bool _actionRunning = false;
    float _startShootTime = 0;  // game time
    bool _attackSlotReserved = false;
    float _missShootOffset = 0;  // metres to the right, for those without an attack slot
};

struct ShootToTargetActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(ShootToTargetActionConfig)
};
/// The NPC shoots from a place chosen in its plan.
class ShootToTargetAction final : public BaseAction<ShootToTargetActionConfig, AbstractShootToTargetAction> {
public:
    using BaseAction::BaseAction;
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
};

struct ShootToSaveActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    float maxDistanceToShoot = 12;  // m

    DESCRIBED(ShootToSaveActionConfig)
};
/// The NPC shoots from its current place, to get out of danger.
class ShootToSaveAction final : public BaseAction<ShootToSaveActionConfig, AbstractShootToTargetAction> {
public:
    using BaseAction::BaseAction;
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
};

struct ReloadWeaponActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(ReloadWeaponActionConfig)
};
/// The NPC reloads. In danger, only the brave do.
class ReloadWeaponAction final : public BaseAction<ReloadWeaponActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetPreconditions(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override {}
    void OnDispose() override { _reload.Stop(); }
    Routine Reload();

    Routine _reload;
};

}  // namespace game
