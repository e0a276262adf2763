/*
 * Lists by name the fields of the loot spawn types, from a single content up to the whole set.
 */
#include "game/world/loot/WorldLootSpawnConfigsSet.h"

#include "engine/storage/Content.h"
#include "game/metagame/core/IContent.h"

namespace game {

DESCRIBE(SpawnContent, Content, IsFree)
DESCRIBE(WorldLootSpawnConfig, SpawnPointId, SpawnCondition, RefreshTime, Contents)
DESCRIBE(WorldLootSpawnConfigs, SpawnConfigs, Points)
DESCRIBE(WorldLootSpawnConfigsSet, ConfigSet)

}  // namespace game
