/*
 * Describes goals as configured: a target count in the common base, and a derived type for each
 * kind of event to count. The derived type itself tells the kinds apart.
 */
#pragma once
#include "engine/base/Type.h"
#include "game/metagame/core/MissionType.h"

namespace game {
using namespace engine;

namespace Metagame {  // agents have goals, too

class IGoalConfig {
public:
    virtual ~IGoalConfig() = default;
    virtual int Target() const = 0;  // how many times it has to happen
};

}  // namespace Metagame

class GoalConfig : public Metagame::IGoalConfig {
public:
    int Target() const override { return _target; }

protected:
    // Protected, so that a goal config is created as one of its concrete kinds.
    GoalConfig() = default;

private:
    // A target left at 0 would make a goal count as reached from the start.
    int _target = 0;

    DESCRIBED(GoalConfig)
};

class CompleteMissionGoalConfig final : public GoalConfig {
    DESCRIBED(CompleteMissionGoalConfig)
};
class KillEnemyGoalConfig final : public GoalConfig {
    DESCRIBED(KillEnemyGoalConfig)
};
class OpenLootBoxGoalConfig final : public GoalConfig {
public:
    game::LootBoxType LootBoxType = game::LootBoxType::Chest;

    DESCRIBED(OpenLootBoxGoalConfig)
};

}  // namespace game
