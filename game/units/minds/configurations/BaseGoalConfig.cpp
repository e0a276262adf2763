#include "game/units/minds/configurations/BaseGoalConfig.h"

#include "engine/scene/Assets.h"

namespace game {

DESCRIBE(BaseGoalConfig, overrideBlocked, basePriority, banAfterSuccessDuration, banAfterErrorDuration)

BaseGoalConfig::BaseGoalConfig(WorldState::Entry goal, std::optional<Facts> conditions)
    : _goal(WorldState::Instantiate({goal})) {
    if (conditions) {
        _conditions.push_back(std::make_unique<MatchWorldValuesCondition>(*WorldState::Instantiate(*conditions)));
    }
}

std::string BaseGoalConfig::Name() const { return std::string(Assets::NameOf(dynamic_cast<const void*>(this))); }

}  // namespace game
