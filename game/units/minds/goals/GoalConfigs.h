#pragma once
#include "game/units/minds/configurations/BaseGoalConfig.h"

namespace game {

// All possible goals of NPCs. Unless stated otherwise, the authored priority applies.

/// Kill the enemy: more urgent than anything else, until it gets too dangerous.
struct KillEnemyAgentGoalConfig : BaseGoalConfig {
    KillEnemyAgentGoalConfig();
    float PlanningPriority(const WorldState& memory) const override;
    DESCRIBED(KillEnemyAgentGoalConfig)
};
/// Save itself: at its authored priority in danger, otherwise less urgent by 1.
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
/// Citizens' daily life.
struct CityLifeSimulationGoalConfig : BaseGoalConfig {
    CityLifeSimulationGoalConfig();
    DESCRIBED(CityLifeSimulationGoalConfig)
};
/// A stop between two walks. It should be less urgent than walking, but not be replaced by it.
struct LookAroundGoalConfig : BaseGoalConfig {
    LookAroundGoalConfig();
    DESCRIBED(LookAroundGoalConfig)
};
struct ControlAreaAroundGoalConfig : BaseGoalConfig {
    ControlAreaAroundGoalConfig();
    DESCRIBED(ControlAreaAroundGoalConfig)
};
/// Explode near the enemy: always possible.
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
/// Not to stand between the camera and the player.
struct GiveViewGoalConfig : BaseGoalConfig {
    GiveViewGoalConfig();
    DESCRIBED(GiveViewGoalConfig)
};
/// Not to be run over.
struct AvoidCarGoalConfig : BaseGoalConfig {
    AvoidCarGoalConfig();
    DESCRIBED(AvoidCarGoalConfig)
};
/// To get away from robbers unharmed.
struct SubmitGoalConfig : BaseGoalConfig {
    SubmitGoalConfig();
    DESCRIBED(SubmitGoalConfig)
};
/// To get what the player brings.
struct GetDeliveryGoalConfig : BaseGoalConfig {
    GetDeliveryGoalConfig();
    DESCRIBED(GetDeliveryGoalConfig)
};

}  // namespace game
