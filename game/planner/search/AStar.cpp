/*
 * Searches backwards from a goal, one piece per call of Advance. Select takes the cheapest waiting
 * node, Expand creates a child for each use of an action that helps, and TakeUp puts the children
 * into the frontier one by one before the next Select. Nodes are owned by _nodes, while the other
 * containers and the leaf only point to them. A plan must therefore be read from the leaf before
 * Clear or another Start.
 */
#include "game/planner/search/AStar.h"

#include <algorithm>

#include "game/planner/GoalPlannerSettings.h"
#include "game/planner/IAgent.h"

namespace game {

void AStar::Start(IAgent& agent, const WorldState& goal, const GoalPlannerSettings& settings) {
    Clear();
    _agent = &agent;
    _maxIterations = settings.MaxIterations;
    _exitOnFirstSuccessGoal = settings.ExitOnFirstSuccessGoal;
    _nodes.push_back(ActionNode::Instantiate(agent, goal));
    ActionNode& root = *_nodes.back();
    // With no room for even the root, the frontier stays empty and the first Advance ends without
    // a plan.
    if (_frontier.MaxSize() > 0) _frontier.Enqueue(root, root.Cost());
    _phase = Phase::Select;
}

void AStar::Clear() {
    // The frontier, _known and _expanded hold bare pointers to nodes, so they are emptied before
    // _nodes gives the nodes up.
    _frontier.Clear();
    _known.clear();
    _expanded.clear();
    _nodes.clear();
    _variants = {};
    _leaf = nullptr;
    _generated = 0;
    _phase = Phase::Ended;
}

const ActionNode* AStar::Run(IAgent& agent, const WorldState& goal, const GoalPlannerSettings& settings) {
    Start(agent, goal, settings);
    while (Advance() != Piece::Ended) {
    }
    return _leaf;
}

AStar::Piece AStar::End(const ActionNode* leaf) {
    _leaf = leaf;
    _phase = Phase::Ended;
    return Piece::Ended;
}

AStar::Piece AStar::Advance() {
    for (;;) {
        switch (_phase) {
            case Phase::Select:
                // The limits are checked only between expansions, so the count can overshoot: with
                // a limit of 1000 and 998 generated, a node with five children still brings it to
                // 1003. With a frontier of 1000 the search gives up once 999 nodes wait.
                if (_frontier.Count() == 0 || _generated >= _maxIterations ||
                    _frontier.Count() + 1 >= _frontier.MaxSize()) {
                    return End(nullptr);
                }
                _node = _frontier.Dequeue();
                // A goal is accepted only when it comes out as the cheapest waiting node, not when
                // it is first seen, as another route may still cost less.
                if (_node->IsGoal()) return End(_node);
                _expanded.clear();
                _actionsLeft = _agent->ActionSet().size();
                _variants = {};
                _nextVariant = 0;
                _phase = Phase::Expand;
                break;
            case Phase::Expand: {
                // Moving on to another phase isn't a piece of its own: the loop continues until
                // there is one to report.
                if (!NextCandidate()) {
                    _nextChild = 0;
                    _phase = Phase::TakeUp;
                    break;
                }
                // NextCandidate has already lowered _actionsLeft, so it is the index of the
                // current action here.
                IAction& action = *_agent->ActionSet()[_actionsLeft];
                PooledNode child = _node->TryExpand(action, *_variants[_nextVariant++]);
                if (child == nullptr) return Piece::Looked;
                _expanded.push_back(child.get());
                _nodes.push_back(std::move(child));
                return Piece::Created;
            }
            case Phase::TakeUp:
                if (_nextChild < _expanded.size()) return Take(*_expanded[_nextChild++]);
                _phase = Phase::Select;
                break;
            case Phase::Ended:
                return Piece::Ended;
        }
    }
}

/// Goes through the actions from last to first, each with all its uses.
bool AStar::NextCandidate() {
    // A loop rather than a single test, because an action that doesn't apply offers no uses and
    // has to be skipped.
    while (_nextVariant == _variants.size()) {
        if (_actionsLeft == 0) return false;
        _variants = _agent->ActionSet()[--_actionsLeft]->GetSettings(_node->GetActionStackData());
        _nextVariant = 0;
    }
    return true;
}

AStar::Piece AStar::Take(ActionNode& child) {
    ++_generated;
    // Settles for this child at once, without comparing it to cheaper nodes that still wait.
    if (_exitOnFirstSuccessGoal && child.IsGoal()) return End(&child);
    const std::size_t hash = child.Goal().Hash();
    const auto known = std::find_if(_known.begin(), _known.end(), [&](const Known& other) {
        // Comparing hashes first spares most full comparisons; the full one is still needed, as
        // different needs can share a hash.
        return other.Hash == hash && other.Node->Goal() == child.Goal();
    });
    if (known != _known.end()) {
        // On equal cost the older node stays: against a known cost of 5, a child of 5 is dropped
        // and one of 4 takes its place. Dropped and replaced nodes remain in _nodes until Clear,
        // since children may point to them as parents.
        if (child.Cost() >= known->Node->Cost()) return Piece::Taken;
        if (_frontier.Contains(*known->Node)) _frontier.Remove(*known->Node);
    }
    if (_frontier.Count() == _frontier.MaxSize()) return Piece::Taken;  // no room: drop it
    _frontier.Enqueue(child, child.Cost());
    // Recorded only after the child got its place in the frontier. Otherwise a node dropped for
    // lack of room would later block others with the same needs.
    if (known != _known.end()) {
        known->Node = &child;
    } else {
        _known.push_back({hash, &child});
    }
    return Piece::Taken;
}

}  // namespace game
