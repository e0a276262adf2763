#pragma once
#include <memory>
#include <span>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/base/Recycled.h"
#include "game/planner/state/WorldState.h"

namespace game {

class AgentRuntimeDataProvider;
class IAgent;

/// An authored asset from which an action is built. Each call returns new states, which the caller keeps.
class IActionConfig {
public:
    virtual ~IActionConfig() = default;
    virtual std::string Name() const = 0;
    virtual float Cost() const = 0;
    virtual PooledState Settings() const = 0;
    virtual PooledState Preconditions() const = 0;
    virtual PooledState Effects() const = 0;
};

/// The situation in which the planner considers an action.
struct ActionStackData {
    const WorldState* currentState = nullptr;  // before the action
    const WorldState* goalState = nullptr;     // what is still missing; nullptr when only a plan's cost is needed
    const WorldState* settings = nullptr;      // of this use of the action
};

enum class ActionProgressState { Running, Complete, Fail, Interrupted };

/// Something that an agent can do. The planner asks for its needs, effects and cost; the agent then runs it. The
/// results of these queries are valid until the next one.
class IAction {
public:
    virtual ~IAction() = default;
    virtual const std::string& Name() const = 0;
    virtual bool IsAvailable() const = 0;  // if not, plans that contain it are dropped
    /// The different uses to try in this situation; none: it doesn't apply.
    virtual std::span<const PooledState> GetSettings(const ActionStackData& stackData) = 0;
    virtual const WorldState& GetPreconditions(const ActionStackData& stackData) = 0;
    virtual const WorldState& GetEffects(const ActionStackData& stackData) = 0;
    virtual float GetCost(const ActionStackData& stackData) = 0;
    virtual bool CheckProceduralCondition(const ActionStackData& stackData) = 0;

    virtual void Initialize() = 0;  // called when it joins an agent's actions
    virtual void EnterPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) = 0;
    virtual void ExitPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) = 0;
    virtual void InterruptPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) = 0;
    virtual ActionProgressState Run() = 0;
    virtual void Start(const WorldState& settings) = 0;
    virtual void Finish() = 0;
    virtual void RequestInterruption() = 0;

    virtual std::string ToString(const ActionStackData& data) const = 0;
    virtual void SetDataProvider(AgentRuntimeDataProvider* dataProvider) = 0;
    virtual void SetConfig(const IActionConfig& config) = 0;
    virtual std::type_index ConfigType() const = 0;  // the class of its configuration, or of its last one
    virtual void Dispose() = 0;                      // unusable until it is configured again

    /// Actions of one class do the same thing, whichever agent they belong to.
    std::type_index Kind() const { return typeid(*this); }
};

/// One step of a plan.
struct ActionState {
    IAction* Action = nullptr;
    PooledState Settings;
};
/// In the order in which the steps are done.
using ActionPlan = ShortList<std::shared_ptr<const ActionState>>;

}  // namespace game
