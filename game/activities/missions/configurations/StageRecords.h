#pragma once
#include <optional>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/common/MissionPointId.h"
#include "game/common/effects/EffectSelector.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

struct CarConfiguration;

// Parts shared by the configurations of several kinds of stages.

/// An object placed in the world at one of the mission's points.
struct MissionObjectConfig {
    MissionPointId PointId;
    GameObjectAssetId AssetId;
    bool IsStop = false;    // on a path: only a car that stands there has reached it
    EffectSelector Effect;  // on a path: shown once it is reached; may be empty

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
    MissionPointId FinishPoint;  // it drives there and they get out
    std::vector<UnitBlueprintConfig> NpcPassengerSet;

    DESCRIBED(StageWaveCarConfig)
};
struct StageWaveConfig {
    int TotalNpcAmount() const;  // including those in cars

    int NpcAmount = 0;                              // only those on foot
    std::vector<MissionPointId> NpcSpawnPoints;     // one NPC for each, in order; the rest pick any of them
    std::vector<UnitBlueprintConfig> NpcConfigSet;  // each NPC picks any of them
    float LeaveCarDelay = 0;                        // seconds that passengers stay in the car after arriving
    std::vector<StageWaveCarConfig> CarSet;
    std::optional<NpcAiConfig> AiConfig;  // missing: they don't patrol

    DESCRIBED(StageWaveConfig)
};
struct StageWaveSetConfig {
    std::vector<StageWaveConfig> Waves;  // in order

    DESCRIBED(StageWaveSetConfig)
};

}  // namespace game
