/*
 * Plain settings for the kinds of mission actions. The type of a config is what selects the
 * behaviour: MissionActions.cpp has one function for each concrete struct here, and takes that
 * struct as its first parameter. Several structs form pairs, one that sets something and one that
 * takes it back, so a mission that lists the first in OnPrepare normally needs the second in
 * OnClear.
 */
#pragma once
#include <string>

#include "engine/base/Type.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/common/MissionPointId.h"

namespace game {

struct AbstractMissionActionConfig : IMissionActionConfig {};

// It has no fields because the block is identified by the mission's name, which comes from the
// context and not from the asset.
struct AllowCrimeRegistrationConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "AllowCrimeRegistration"; }
    DESCRIBED(AllowCrimeRegistrationConfig)
};
struct BlockCrimeRegistrationConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "BlockCrimeRegistration"; }

    bool ResetCrime = false;  // also removes the wanted stars

    DESCRIBED(BlockCrimeRegistrationConfig)
};
struct AllowSpawnEncounterConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "AllowSpawnEncounter"; }
    DESCRIBED(AllowSpawnEncounterConfig)
};
struct BlockSpawnEncounterConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "BlockSpawnEncounter"; }
    DESCRIBED(BlockSpawnEncounterConfig)
};
/// A mission action: no traffic appears in an area.
struct BlockSpawnCarsConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "BlockSpawnCars"; }

    float BlockSpawnCarsRadius = 0;  // m
    // The centre of the area. It is looked up among the mission's points when the action runs, and
    // only its position is used.
    MissionPointId BlockSpawnCarsMissionPoint;
    // This isn't limited to the area, since the call that turns the signals red gets neither the
    // point nor the radius.
    bool ForceRedTrafficLights = false;

    DESCRIBED(BlockSpawnCarsConfig)
};
struct UnblockSpawnCarsConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "UnblockSpawnCars"; }

    // Independent of ForceRedTrafficLights: a mission that forced the lights to red has to set
    // this too, or this action leaves the signals as they are.
    bool RestoreRedTrafficLights = false;

    DESCRIBED(UnblockSpawnCarsConfig)
};
/// A mission action: no pedestrians appear in an area.
struct CreateStopNpcSphereConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "CreateStopNpcSphere"; }

    // Identifies the sphere later. RemoveStopNpcSphereConfig has to carry the same text to remove
    // it.
    std::string SphereTag;
    float Radius = 0;  // m
    MissionPointId CenterPosition;

    DESCRIBED(CreateStopNpcSphereConfig)
};
struct RemoveStopNpcSphereConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "RemoveStopNpcSphere"; }

    std::string SphereTag;

    DESCRIBED(RemoveStopNpcSphereConfig)
};
struct DisablePlayerGodMode : AbstractMissionActionConfig {
    std::string Name() const override { return "DisablePlayerGodMode"; }
    DESCRIBED(DisablePlayerGodMode)
};
struct EnablePlayerGodMode : AbstractMissionActionConfig {
    std::string Name() const override { return "EnablePlayerGodMode"; }
    DESCRIBED(EnablePlayerGodMode)
};
struct ForceExitCarActionConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "ForceExitCarAction"; }
    DESCRIBED(ForceExitCarActionConfig)
};
struct HideBaseUIConfig : AbstractMissionActionConfig {
    // Unlike most labels here, this is a Russian sentence and not an identifier.
    std::string Name() const override { return "Скрывает BattleScreen, CashPopup, HealthBarPopup, MinimapPopup"; }
    DESCRIBED(HideBaseUIConfig)
};
struct ShowBaseUIConfig : AbstractMissionActionConfig {
    std::string Name() const override {
        return "Отображает BattleScreen, CashPopup, HealthBarPopup, MinimapPopup если это возможно";
    }
    DESCRIBED(ShowBaseUIConfig)
};
struct OverridePlayerFirstTimeSpawnConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "OverridePlayerFirstTimeSpawn"; }

    // Both the position and the rotation of this point are applied to the player.
    MissionPointId SpawnPoint;

    DESCRIBED(OverridePlayerFirstTimeSpawnConfig)
};
struct StartEnvironmentEffectConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "StartEnvironmentEffect"; }

    std::string EffectId;

    DESCRIBED(StartEnvironmentEffectConfig)
};
struct StopEnvironmentEffectConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "StopEnvironmentEffect"; }
    DESCRIBED(StopEnvironmentEffectConfig)
};

}  // namespace game
