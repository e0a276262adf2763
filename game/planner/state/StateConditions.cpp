#include "game/planner/state/StateConditions.h"

#include "engine/base/Format.h"

namespace game {
namespace {

std::string LineOf(const std::string& wanted) { return Format("<b>{0}</b> = <i>'{1}'</i>", WorldKey::Text, wanted); }

}  // namespace

MatchWorldValuesCondition::MatchWorldValuesCondition(const WorldState& conditions) {
    for (const WorldState::Entry& entry : conditions) _conditions.emplace_back(entry.Key, entry.Value);
}
bool MatchWorldValuesCondition::Resolve(const WorldState& state) const {
    for (const auto& [key, value] : _conditions) {
        if (!state.Is(key, value)) return false;
    }
    return true;
}
std::vector<std::string> MatchWorldValuesCondition::DebugMessage() const {
    std::vector<std::string> lines;
    for (const auto& [key, value] : _conditions) lines.push_back(LineOf(value.ToString()));
    return lines;
}

bool GenericWorldStateCondition::Resolve(const WorldState& state) const {
    for (const GenericWorldValueCondition& test : _conditions) {
        const WorldValue* value = state.Find(test.Key);
        if (value == nullptr || !test.Condition(*value)) return false;
    }
    return true;
}
std::vector<std::string> GenericWorldStateCondition::DebugMessage() const {
    std::vector<std::string> lines;
    for (const GenericWorldValueCondition& test : _conditions) lines.push_back(LineOf(test.Message));
    return lines;
}

}  // namespace game
