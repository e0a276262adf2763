#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/planner/IAction.h"
#include "game/planner/search/FastPriorityQueue.h"

namespace game {

class ActionNode;
struct ReturnActionNode {
    void operator()(ActionNode* node) const;
};
using PooledNode = std::unique_ptr<ActionNode, ReturnActionNode>;

/// One action, placed before those of its parent. Its goal is whatever is still needed; once the agent's world meets
/// that, the chain up to the root is a plan, in the order in which it is done. The creator keeps the parents alive.
class ActionNode : public INode {
public:
    /// The root has neither parent, action nor settings.
    static PooledNode Instantiate(IAgent& agent, const WorldState& newGoal, const ActionNode* parent = nullptr,
                                  IAction* action = nullptr, const WorldState* actionSettings = nullptr);
    static void Warmup(int count);
    static int Pooled();

    std::string Name() const { return _action == nullptr ? "NoAction" : _action->Name(); }
    float Cost() const { return _cost; }          // including an estimate of what is still missing
    float PathCost() const { return _pathCost; }  // up to the root
    IAction* Action() const { return _action; }
    const ActionNode* ParentNode() const { return _parent; }
    const WorldState& ActionSettings() const { return *_actionSettings; }
    const WorldState& State() const { return *_beginWorldState; }  // expected at that point
    const WorldState& Goal() const { return *_goal; }
    bool IsGoal() const { return _isGoal; }  // already met by the agent's world when the node was created
    bool HasPlan() const { return _parent != nullptr; }

    ActionStackData GetActionStackData() const { return {_beginWorldState.get(), _goal.get(), _actionSettings.get()}; }
    /// Creates a node if this use of the action brings the goal nearer without breaking any part of it.
    PooledNode TryExpand(IAction& action, const WorldState& settings) const;
    /// Creates one for the first use of the action that helps in this way; nullptr: none does.
    PooledNode Expand(IAction& action) const;
    ActionPlan CalculatePath() const;

private:
    friend struct ReturnActionNode;
    ActionNode() = default;
    void Init(IAgent& agent, const WorldState& newGoal, const ActionNode* parent, IAction* action,
              const WorldState* settings);
    void Recycle();

    IAgent* _agent = nullptr;
    const ActionNode* _parent = nullptr;
    IAction* _action = nullptr;
    PooledState _actionSettings, _beginWorldState, _goal;
    float _cost = 0;
    float _pathCost = 0;
    bool _isGoal = false;
};

}  // namespace game
