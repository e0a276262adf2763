#pragma once
#include <optional>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/common/MissionPointId.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

struct CarConfiguration;

// Parts that the configurations of several kinds of stages have in common.

/// An object that is created at a place of the mission.
struct MissionObjectConfig {
    MissionPointId PointId;
    GameObjectAssetId AssetId;

    DESCRIBED(MissionObjectConfig)
};
struct MissionPointIdWithGameObjectAssetId {
    MissionPointId missionPointId;
    GameObjectAssetId gameObjectAssetId;

    DESCRIBED(MissionPointIdWithGameObjectAssetId)
};

/// A car that brings more enemies.
struct StageWaveCarConfig {
    const game::CarConfiguration* CarConfiguration = nullptr;
    MissionPointId SpawnPoint;
    MissionPointId FinishPoint;  // it drives there, and the enemies get out
    std::vector<UnitBlueprintConfig> NpcPassengerSet;

    DESCRIBED(StageWaveCarConfig)
};
struct StageWaveConfig {
    int TotalNpcAmount() const;  // on foot and in cars

    int NpcAmount = 0;                              // on foot
    std::vector<MissionPointId> NpcSpawnPoints;     // one for each NPC in order; the remaining ones use random points
    std::vector<UnitBlueprintConfig> NpcConfigSet;  // each NPC uses a random one
    float LeaveCarDelay = 0;                        // seconds for which passengers stay in a car that has arrived
    std::vector<StageWaveCarConfig> CarSet;
    std::optional<NpcAiConfig> AiConfig;  // missing: they don't patrol

    DESCRIBED(StageWaveConfig)
};
struct StageWaveSetConfig {
    std::vector<StageWaveConfig> Waves;  // in this order

    DESCRIBED(StageWaveSetConfig)
};

}  // namespace game
