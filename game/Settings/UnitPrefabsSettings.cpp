/*
 * Names the enemy and player prefab fields for DESCRIBE.
 */
#include "game/Settings/UnitPrefabsSettings.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(UnitPrefabsSettings, enemyPrefab, playerPrefab)

}  // namespace game
