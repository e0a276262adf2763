#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/MissionPointId.h"
#include "game/common/MissionPoints.h"
#include "game/units/conditions/IConditionConfig.h"

namespace game {
using namespace engine;

class IWorldLootContent;

struct SpawnContent {
    std::shared_ptr<IWorldLootContent> Content;
    bool IsFree = false;  // otherwise the player must watch an ad for it

    DESCRIBED(SpawnContent)
};
/// A place where loot keeps appearing.
struct WorldLootSpawnConfig {
    MissionPointId SpawnPointId;
    std::optional<IsAvailableMissionTagConditionConfig> SpawnCondition;
    float RefreshTime = 0;               // seconds of play between collecting it and the next spawn
    std::vector<SpawnContent> Contents;  // each spawn uses a random one

    DESCRIBED(WorldLootSpawnConfig)
};
struct WorldLootSpawnConfigs : IMissionPointSetProvider {
    const MissionPositionsSetConfig& GetAllPositions() const override { return Points; }

    std::vector<WorldLootSpawnConfig> SpawnConfigs;
    MissionPositionsSetConfig Points;

    DESCRIBED(WorldLootSpawnConfigs)
};
struct WorldLootSpawnConfigsSet {
    std::vector<const WorldLootSpawnConfigs*> ConfigSet;

    DESCRIBED(WorldLootSpawnConfigsSet)
};

}  // namespace game
