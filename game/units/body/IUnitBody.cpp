/*
 * Lists the authored fields of a character's capsule.
 */
#include "game/units/body/IUnitBody.h"

namespace game {

DESCRIBE(CharacterControllerConfig, center, radius, height)

}  // namespace game
