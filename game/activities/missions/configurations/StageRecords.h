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

// What the configurations of several kinds of stages are made of.

/// Something that is put into the world at a place of the mission.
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

/// A car that brings further enemies.
struct StageWaveCarConfig {
    const game::CarConfiguration* CarConfiguration = nullptr;
    MissionPointId SpawnPoint;
    MissionPointId FinishPoint;  // it drives there, and they get out
    std::vector<UnitBlueprintConfig> NpcPassengerSet;

    DESCRIBED(StageWaveCarConfig)
};
struct StageWaveConfig {
    int TotalNpcAmount() const;  // on foot and in cars

    int NpcAmount = 0;                              // on foot
    std::vector<MissionPointId> NpcSpawnPoints;     // one each in order; who is left over takes any of them
    std::vector<UnitBlueprintConfig> NpcConfigSet;  // each takes any of them
    float LeaveCarDelay = 0;                        // seconds for which passengers stay in a car that has arrived
    std::vector<StageWaveCarConfig> CarSet;
    std::optional<NpcAiConfig> AiConfig;  // missing: they don't patrol

    DESCRIBED(StageWaveConfig)
};
struct StageWaveSetConfig {
    std::vector<StageWaveConfig> Waves;  // in their order

    DESCRIBED(StageWaveSetConfig)
};

}  // namespace game
