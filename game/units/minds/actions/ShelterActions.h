#pragma once
#include "engine/base/Ref.h"
#include "game/units/minds/actions/InstantAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

class IShelter;

// Fighting from behind cover. The shelter is taken as soon as the plan begins, so that nobody else runs there too.

class AbstractShelterAction : public NpcAction {
public:
    explicit AbstractShelterAction(IShelterProvider* shelterProvider) : ShelterProvider(shelterProvider) {}

protected:
    int VisitorKey() const;
    IShelter* GetShelter(int shelterId) const;  // nullptr: there is none
    /// The one that the NPC is in and that still shields it; nullptr: none.
    IShelter* GetCurrentShelter(const WorldState& state) const;
    IShelter* GetClosestShelter(const WorldState& state) const;  // that it could take
    bool HidesFromEnemy() const;                                 // behind its shelter, from where it last saw him

    IShelterProvider* ShelterProvider;
};

/// Takes a shelter. The NPC has to stand behind it already.
struct TakeShelterActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(TakeShelterActionConfig)
};
class TakeShelterAction final : public BaseAction<TakeShelterActionConfig, AbstractShelterAction> {
public:
    using BaseAction::BaseAction;
    bool IsAvailable() const override;
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetPreconditions(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
    void EnterPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void ExitPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void InterruptPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override {
        ExitPlan(agent, settings, dataProvider);
    }

private:
    void OnStart(const WorldState&) override {}
    ActionProgressState OnRun() override;
    void OnFinish() override;
    IShelter* ValidShelter() const;

    int _targetShelterId = -1;
};

struct SitInShelterActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(SitInShelterActionConfig)
};
class SitInShelterAction final : public BaseAction<SitInShelterActionConfig, AbstractShelterAction> {
public:
    using BaseAction::BaseAction;
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    bool CanRun() const override;
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    Vector3 _targetPosition{0};
};

struct StandInShelterActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(StandInShelterActionConfig)
};
class StandInShelterAction final : public BaseAction<StandInShelterActionConfig, AbstractShelterAction> {
public:
    using BaseAction::BaseAction;

private:
    void OnStart(const WorldState&) override { _isInterrupted = false; }
    ActionProgressState OnRun() override;
    void OnFinish() override;
};

/// Waits in the shelter until it is calmer, and with a full clip.
struct WaitInShelterActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    Vector2 waitDurationRange{2, 5};  // s, from and to

    DESCRIBED(WaitInShelterActionConfig)
};
class WaitInShelterAction final : public BaseAction<WaitInShelterActionConfig, AbstractShelterAction> {
public:
    using BaseAction::BaseAction;

private:
    bool CanRun() const override;
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override {}

    float _completeWaitTime = 0;  // game time
};

/// Waits in the shelter until the enemy shows up.
struct WaitForEnemyInShelterActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    Vector2 waitDurationRange{2, 5};  // s, from and to
    float pause = 0;                  // s after a wait in vain, in which the NPC looks for another way

    DESCRIBED(WaitForEnemyInShelterActionConfig)
};
class WaitForEnemyInShelterAction final : public BaseAction<WaitForEnemyInShelterActionConfig, AbstractShelterAction> {
public:
    using BaseAction::BaseAction;
    bool CheckProceduralCondition(const ActionStackData& stackData) override;

private:
    bool CanRun() const override { return HidesFromEnemy(); }
    void OnInitialize() override { _pauseEndTime = 0; }
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override {}

    float _completeWaitTime = 0;  // game time
    float _pauseEndTime = 0;      // game time
};

/// Steps out of the shelter to where the NPC can shoot.
struct PrepareToShelterShootingActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    bool completeWhenInLos = false;  // as soon as it sees its enemy

    DESCRIBED(PrepareToShelterShootingActionConfig)
};
class PrepareToShelterShootingAction final
    : public BaseAction<PrepareToShelterShootingActionConfig, AbstractShelterAction> {
public:
    using BaseAction::BaseAction;
    bool CheckProceduralCondition(const ActionStackData& stackData) override;
    const WorldState& GetPreconditions(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    Vector3 _targetPosition{0};
    bool _isReachPosition = false;
};

struct LeaveShelterActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(LeaveShelterActionConfig)
};
class LeaveShelterAction final : public BaseAction<LeaveShelterActionConfig, AbstractShelterAction> {
public:
    using BaseAction::BaseAction;
    void RequestInterruption() override {}

private:
    void OnStart(const WorldState&) override {}
    ActionProgressState OnRun() override { return ActionProgressState::Complete; }
    void OnFinish() override;
};

}  // namespace game
