/*
 * Judges a goal by what its agent knows at the moment of the call. Nothing is cached, so
 * possibility and priority follow the memory as it changes.
 */
#include "game/planner/BaseGoal.h"

#include "game/planner/IAgent.h"

namespace game {

BaseGoal::BaseGoal(const IGoalConfig& config, IAgentMemory& memory)
    : _config(&config), _memory(&memory), _name(config.Name()) {}

bool BaseGoal::IsPossible() const {
    const WorldState& known = _memory->GetWorldState();
    for (const auto& condition : _config->AvailabilityConditionSet()) {
        // One failed condition rules the goal out; a goal without conditions is possible at all
        // times.
        if (!condition->Resolve(known)) return false;
    }
    return true;
}

float BaseGoal::PlanningPriority() const { return _config->PlanningPriority(_memory->GetWorldState()); }

std::vector<std::string> BaseGoal::DebugConditions() const {
    std::vector<std::string> lines;
    for (const auto& condition : _config->AvailabilityConditionSet()) {
        for (std::string& line : condition->DebugMessage()) lines.push_back(std::move(line));
    }
    return lines;
}

}  // namespace game
