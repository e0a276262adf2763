/*
 * Lists the authored fields of the attributes given by scene.
 */
#include "game/units/attributes/SceneAttributeConfigs.h"

namespace game {

DESCRIBE(SceneAttributeConfig, SceneId, Player, Enemy)
DESCRIBE(SceneAttributeConfigs, sceneAttributes)

}  // namespace game
