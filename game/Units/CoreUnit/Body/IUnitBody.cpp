/*
 * Describes the capsule of a character: center, radius and height.
 */
#include "game/Units/CoreUnit/Body/IUnitBody.h"

namespace game {

DESCRIBE(CharacterControllerConfig, center, radius, height)

}  // namespace game
