/*
 * Lists both prefab fields in the description of their type.
 */
#include "game/units/settings/UnitPrefabsSettings.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(UnitPrefabsSettings, enemyPrefab, playerPrefab)

}  // namespace game
