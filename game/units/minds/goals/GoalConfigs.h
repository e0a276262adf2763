#pragma once
#include "game/units/minds/configurations/BaseGoalConfig.h"

namespace game {

// All that NPCs may want. Where nothing else is said, the authored priority counts.

/// To kill its enemy: more urgent than all else, until it gets too hot.
struct KillEnemyAgentGoalConfig : BaseGoalConfig {
    KillEnemyAgentGoalConfig();
    float PlanningPriority(const WorldState& memory) const override;
    DESCRIBED(KillEnemyAgentGoalConfig)
};
/// To save itself: by its authored priority when it is hot, by 1 less urgent else.
struct SaveSelfGoalConfig : BaseGoalConfig {
    SaveSelfGoalConfig();
    float PlanningPriority(const WorldState& memory) const override;
    DESCRIBED(SaveSelfGoalConfig)
};
struct LeaveCrimeSceneGoalConfig : BaseGoalConfig {
    LeaveCrimeSceneGoalConfig();
    float PlanningPriority(const WorldState& memory) const override;
    DESCRIBED(LeaveCrimeSceneGoalConfig)
};
/// What citizens do all day.
struct CityLifeSimulationGoalConfig : BaseGoalConfig {
    CityLifeSimulationGoalConfig();
    DESCRIBED(CityLifeSimulationGoalConfig)
};
/// A halt between two walks. It wants to be less urgent than these, and not to be replaced by them.
struct LookAroundGoalConfig : BaseGoalConfig {
    LookAroundGoalConfig();
    DESCRIBED(LookAroundGoalConfig)
};
struct ControlAreaAroundGoalConfig : BaseGoalConfig {
    ControlAreaAroundGoalConfig();
    DESCRIBED(ControlAreaAroundGoalConfig)
};
/// To explode near its enemy: always possible.
struct ExplodeNearEnemyGoalConfig : BaseGoalConfig {
    ExplodeNearEnemyGoalConfig();
    DESCRIBED(ExplodeNearEnemyGoalConfig)
};
struct CollectResourceOnArenaGoalConfig : BaseGoalConfig {
    CollectResourceOnArenaGoalConfig();
    DESCRIBED(CollectResourceOnArenaGoalConfig)
};
struct FindLeaderGoalConfig : BaseGoalConfig {
    FindLeaderGoalConfig();
    DESCRIBED(FindLeaderGoalConfig)
};
struct InteractWithLeaderGoalConfig : BaseGoalConfig {
    InteractWithLeaderGoalConfig();
    DESCRIBED(InteractWithLeaderGoalConfig)
};
struct FollowLeaderGoalConfig : BaseGoalConfig {
    FollowLeaderGoalConfig();
    DESCRIBED(FollowLeaderGoalConfig)
};

}  // namespace game
