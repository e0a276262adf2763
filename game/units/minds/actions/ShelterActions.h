#pragma once
#include "engine/base/Ref.h"
#include "game/units/minds/actions/AtPlace.h"
#include "game/units/minds/actions/InstantAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

class IShelter;

// Fighting from cover. The shelter is reserved as soon as the plan starts, so that nobody else runs there too.

class AbstractShelterAction : public NpcAction {
public:
    explicit AbstractShelterAction(IShelterProvider* shelterProvider) : ShelterProvider(shelterProvider) {}

protected:
    int VisitorKey() const;
    IShelter* GetShelter(int shelterId) const;  // nullptr: it doesn't exist
    /// The shelter the NPC is in, if it still gives cover; nullptr: none.
    IShelter* GetCurrentShelter(const WorldState& state) const;
    IShelter* GetClosestShelter(const WorldState& state) const;  // that is free for it
    bool HidesFromEnemy() const;                                 // from where the enemy was last seen

    IShelterProvider* ShelterProvider;
};

/// Takes a shelter. The NPC must already be behind it.
struct TakeShelterActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(TakeShelterActionConfig)
};
class TakeShelterAction final : public BaseAction<TakeShelterActionConfig, AtPlace<AbstractShelterAction>> {
public:
    using BaseAction::BaseAction;
    bool IsAvailable() const override;
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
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

/// Waits in the shelter until things calm down and its clip is full.
struct WaitInShelterActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    Vector2 waitDurationRange{2, 5};  // s, minimum and maximum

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

    Vector2 waitDurationRange{2, 5};  // s, minimum and maximum
    float pause = 0;                  // s after waiting in vain, during which the NPC tries something else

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

/// Steps out of the shelter to a place from which the NPC can shoot.
struct PrepareToShelterShootingActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    bool completeWhenInLos = false;  // as soon as it sees the enemy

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
