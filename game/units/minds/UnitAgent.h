#pragma once
#include "engine/base/Lifetime.h"
#include "game/planner/IAgent.h"

namespace game {

struct GoalPlanWork;
class IUnitAgentPriorityProvider;

class UnitAgentMemory final : public IAgentMemory {
public:
    WorldState& GetWorldState() override { return *_state; }

private:
    PooledState _state = WorldState::Instantiate();
};

/// The mind of an NPC: senses, decides what it wants most, requests a plan for that and carries it out.
class UnitAgent final : public Lifetime, public IAgent {
public:
    static constexpr float CalculationDelay = 0.1f;  // seconds between two requests for a plan
    static constexpr int MaxGoals = 10;

    /// The provider must have a "unitAgentPriorityProvider".
    explicit UnitAgent(AgentRuntimeDataProvider* dataProvider,
                       std::unique_ptr<IAgentMemory> memory = std::make_unique<UnitAgentMemory>());
    ~UnitAgent();
    void AddGoals(std::vector<std::shared_ptr<BaseGoal>> goalSet);  // throws if there are more than MaxGoals
    void AddActions(std::vector<std::shared_ptr<IAction>> actionSet);

    AgentRuntimeDataProvider* DataProvider() const override { return _dataProvider; }
    IAgentMemory& Memory() override { return *_memory; }
    BaseGoal* CurrentGoal() const override { return _currentGoal; }
    OrderedMap<BaseGoal*, float>& BlackListedGoals() override { return _blackListedGoals; }
    std::span<const std::shared_ptr<IAction>> ActionSet() const override { return _actionSet; }
    int RunningActionId() const override { return _runningActionId; }
    std::vector<BaseGoal*> AvailableGoalSet() const override;
    std::span<const std::shared_ptr<BaseGoal>> GoalSet() const override { return _goalSet; }
    const ActionPlan& RunningPlan() const override { return _runningPlan; }
    bool IsActive() const override { return _isActive; }
    std::span<BaseGoal* const> SortedGoals() const override { return _goalsQueue.Items(); }
    void AddSensor(ILocalSensor* sensor) override;
    void SetActive(bool isActive) override;
    void Update(bool canUpdateSensors) override;
    void ChangeBehaviour(std::vector<std::shared_ptr<BaseGoal>> newGoals,
                         std::vector<std::shared_ptr<IAction>> actions) override;
    IAction* GetSimilarAction(std::type_index actionKind) const override;
    bool TryRequestNewPlan(bool ignoreDelay) override;
    void InterruptCurrentPlan() override;
    IAction* GetActionFromConfigType(std::type_index actionConfigType) const override;
    std::string ToString() const override;

    bool IsPlanning() const { return _work != nullptr; }
    std::vector<std::shared_ptr<IAction>> TakeActions();  // for their pool; it mustn't have a plan any more

private:
    bool HasNextAction() const { return _runningActionId + 1 < static_cast<int>(_runningPlan.size()); }
    void UpdateGoals();
    void RequestStopOfAction();
    void RunPlan();
    bool IsGoalComplete();
    bool IsPlanAvailable();
    void StartNextAction();
    void CompleteCurrentAction(bool interrupt);
    void CompletePlan();
    void ExitCurrentPlan();
    void DropRequest();
    bool IsMoreUrgent(const BaseGoal* goal) const;
    void OnPlanningDone(const GoalPlanWork& work, BaseGoal* newGoal);

    AgentRuntimeDataProvider* _dataProvider;
    IUnitAgentPriorityProvider* _priorityProvider;
    std::unique_ptr<IAgentMemory> _memory;
    FastPriorityQueue<BaseGoal> _goalsQueue{MaxGoals};  // those possible now
    std::vector<std::shared_ptr<BaseGoal>> _goalSet;
    std::vector<std::shared_ptr<IAction>> _actionSet;
    std::vector<ILocalSensor*> _sensorSet;
    OrderedMap<BaseGoal*, float> _blackListedGoals;
    BaseGoal* _currentGoal = nullptr;
    ActionPlan _runningPlan;  // all steps; the goal's own plan only has the remaining ones
    int _runningActionId = 0;
    std::shared_ptr<const ActionState> _currentActionState;  // the running step
    std::shared_ptr<GoalPlanWork> _work;                     // the pending request
    float _lastCalculationTime = 0;
    bool _isActive = false;
};

}  // namespace game
