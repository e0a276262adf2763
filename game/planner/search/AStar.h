#pragma once
#include <cstddef>
#include <vector>

#include "game/planner/search/ActionNode.h"

namespace game {

struct GoalPlannerSettings;

/// Finds the cheapest plan for a goal, working backwards from it. Runs in small pieces, so that the caller decides how
/// much of it to do each frame.
class AStar {
public:
    enum class Piece {
        Looked,   // at one use of an action that doesn't help
        Created,  // a node for one that helps
        Taken,    // the search has taken in the new node
        Ended,    // see Leaf
    };

    explicit AStar(int maxNodesToExpand) : _frontier(maxNodesToExpand) {}

    /// The goal must stay until the search is cleared.
    void Start(IAgent& agent, const WorldState& goal, const GoalPlannerSettings& settings);
    Piece Advance();
    const ActionNode* Run(IAgent& agent, const WorldState& goal, const GoalPlannerSettings& settings);  // all at once
    const ActionNode* Leaf() const { return _leaf; }  // where the plan begins; nullptr: there is none
    int GeneratedNodes() const { return _generated; }
    void Clear();  // also drops the leaf

private:
    enum class Phase { Select, Expand, TakeUp, Ended };
    struct Known {
        std::size_t Hash;
        ActionNode* Node;  // the cheapest one with exactly these needs
    };

    Piece End(const ActionNode* leaf);
    Piece Take(ActionNode& child);
    bool NextCandidate();

    FastPriorityQueue<ActionNode> _frontier;
    std::vector<Known> _known;       // there are so few that a linear search is enough
    std::vector<PooledNode> _nodes;  // all nodes created
    std::vector<ActionNode*> _expanded;
    Phase _phase = Phase::Ended;
    IAgent* _agent = nullptr;
    ActionNode* _node = nullptr;  // being expanded
    std::size_t _actionsLeft = 0;
    std::span<const PooledState> _variants;  // the uses of the current action
    std::size_t _nextVariant = 0, _nextChild = 0;
    const ActionNode* _leaf = nullptr;
    int _generated = 0;
    int _maxIterations = 0;
    bool _exitOnFirstSuccessGoal = false;
};

}  // namespace game
