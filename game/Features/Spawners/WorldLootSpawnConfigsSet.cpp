#include "game/Features/Spawners/WorldLootSpawnConfigsSet.h"

#include "engine/storage/Content.h"
#include "game/Velmora/Common/Metagame/Core/IContent.h"

namespace game {

DESCRIBE(SpawnContent, Content, IsFree)
DESCRIBE(WorldLootSpawnConfig, SpawnPointId, SpawnCondition, RefreshTime, Contents)
DESCRIBE(WorldLootSpawnConfigs, SpawnConfigs, Points)
DESCRIBE(WorldLootSpawnConfigsSet, ConfigSet)

}  // namespace game
