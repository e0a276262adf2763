/*
 * Represents one step of the backward search: what is still needed, what the steps so far cost,
 * and which action led here. TryExpand checks whether an action helps with the needs, and Init
 * then works out the child's needs and cost. CalculatePath follows the parents back to the root to
 * form the plan. Nodes come from a shared pool and return to it through ReturnActionNode, and
 * since a child doesn't own its parent, the parents must be kept until the path is read.
 */
#include "game/planner/search/ActionNode.h"

#include "engine/base/Recycled.h"
#include "game/planner/IAgent.h"

namespace game {
namespace {

std::vector<ActionNode*>& Pool() {
    static auto* pool = new std::vector<ActionNode*>;  // never destroyed, as nodes may come back while the program ends
    return *pool;
}

}  // namespace

void ReturnActionNode::operator()(ActionNode* node) const {
    // Releases the states now, so that a pooled node doesn't hold on to them until it is used
    // again.
    node->Recycle();
    Pool().push_back(node);
}

void ActionNode::Warmup(int count) {
    for (int i = 0; i < count; ++i) Pool().push_back(new ActionNode);
}
int ActionNode::Pooled() { return static_cast<int>(Pool().size()); }

PooledNode ActionNode::Instantiate(IAgent& agent, const WorldState& newGoal, const ActionNode* parent, IAction* action,
                                   const WorldState* actionSettings) {
    if (Pool().empty()) Pool().push_back(new ActionNode);
    PooledNode node(Pool().back());
    Pool().pop_back();
    // The node is already owned at this point, so if Init throws it goes back to the pool.
    node->Init(agent, newGoal, parent, action, actionSettings);
    return node;
}

void ActionNode::Recycle() {
    _agent = nullptr;
    _parent = nullptr;
    _action = nullptr;
    _actionSettings = nullptr;
    _beginWorldState = nullptr;
    _goal = nullptr;
    _pathCost = 0;
}

void ActionNode::Init(IAgent& agent, const WorldState& newGoal, const ActionNode* parent, IAction* action,
                      const WorldState* settings) {
    _agent = &agent;
    _parent = parent;
    _action = action;
    const WorldState& world = agent.Memory().GetWorldState();
    _actionSettings = WorldState::Instantiate(settings);
    // The root starts from what the agent knows, and each child adds its own action's effects to
    // its parent's state.
    _beginWorldState = parent != nullptr ? parent->_beginWorldState->Clone() : world.Clone();
    _pathCost = parent != nullptr ? parent->_pathCost : 0;
    _goal = newGoal.Clone();
    if (action != nullptr) {
        // The action is asked before its effects and preconditions are merged below, so it sees
        // the situation that TryExpand saw. It must give the same answers as then, or the child
        // would be built from effects that were never checked.
        const ActionStackData data = GetActionStackData();
        const WorldState& preconditions = action->GetPreconditions(data);
        const WorldState& effects = action->GetEffects(data);
        _pathCost += action->GetCost(data);
        _beginWorldState->AddFromState(effects);
        // Effects first, then preconditions: what the action fulfils leaves the needs, and what it
        // requires joins them. In the other order, effects could strike out the action's own
        // requirements.
        _goal->ReplaceWithMissingDifference(effects);
        _goal->AddFromState(preconditions);
    }
    // Each open need counts as 1. A parent's path cost of 2, an action that costs 1.5 and two
    // needs left give 5.5, while the path cost handed on to children is 3.5.
    _cost = _pathCost + static_cast<float>(_goal->Count());
    // Compared with the agent's memory at this moment, not with _beginWorldState, which already
    // contains the effects of planned actions.
    _isGoal = _goal->MissingDifference(world, 1) == 0;
}

PooledNode ActionNode::TryExpand(IAction& action, const WorldState& settings) const {
    ActionStackData data = GetActionStackData();
    data.settings = &settings;
    const WorldState& preconditions = action.GetPreconditions(data);
    const WorldState& effects = action.GetEffects(data);
    // The procedural check comes last and is skipped when the states already rule the action out.
    const bool helps = effects.HasAny(*_goal) && !_goal->HasAnyConflict(effects, preconditions) &&
                       !_goal->HasAnyConflict(effects, true) && action.CheckProceduralCondition(data);
    return helps ? Instantiate(*_agent, *_goal, this, &action, &settings) : nullptr;
}

PooledNode ActionNode::Expand(IAction& action) const {
    for (const PooledState& settings : action.GetSettings(GetActionStackData())) {
        // Stops at the first use that helps, whereas the search in AStar tries them all.
        if (PooledNode child = TryExpand(action, *settings)) return child;
    }
    return nullptr;
}

ActionPlan ActionNode::CalculatePath() const {
    ActionPlan plan;
    // The search runs backwards, so this node's action is the first to be done and the one next to
    // the root the last. The root has no action and is left out; called on the root itself, this
    // gives an empty plan.
    for (const ActionNode* node = this; node->_parent != nullptr; node = node->_parent) {
        // The settings are cloned, so the plan stays valid after the nodes are recycled.
        plan.push_back(std::allocate_shared<ActionState>(RecyclingAllocator<ActionState>(),
                                                         ActionState{node->_action, node->_actionSettings->Clone()}));
    }
    return plan;
}

}  // namespace game
