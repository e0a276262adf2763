/*
 * Describes the only field of SceneField, the scene's name, to the type system.
 */
#include "game/vehicles/simulation/SceneField.h"

namespace game {

DESCRIBE(SceneField, SceneName)

}  // namespace game
