#pragma once
#include <initializer_list>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Type.h"
#include "game/planner/BaseGoal.h"

namespace game {
using namespace engine;

/// Something an NPC may want: an authored asset. Each kind of goal has its own class.
struct BaseGoalConfig : IGoalConfig {
    using Facts = std::initializer_list<WorldState::Entry>;

    std::string Name() const override;  // the asset's
    bool OverrideBlocked() const override { return overrideBlocked; }
    float DelayAfterError() const override { return banAfterErrorDuration; }
    float DelayAfterComplete() const override { return banAfterSuccessDuration; }
    std::span<const std::unique_ptr<IStateCondition>> AvailabilityConditionSet() const override { return _conditions; }
    const WorldState& Goal() const override { return *_goal; }
    float PlanningPriority(const WorldState&) const override { return basePriority; }

    bool overrideBlocked = false;       // no new plans while this one is running
    float basePriority = 0;             // lower is planned first
    float banAfterSuccessDuration = 0;  // s
    float banAfterErrorDuration = 0;    // s

protected:
    /// Without conditions, the goal is always possible.
    BaseGoalConfig(WorldState::Entry goal, std::optional<Facts> conditions);

private:
    PooledState _goal;
    std::vector<std::unique_ptr<IStateCondition>> _conditions;

    DESCRIBED(BaseGoalConfig)
};

}  // namespace game
