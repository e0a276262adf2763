/*
 * Describes the fields of both offset structs to the type system.
 */
#include "game/units/animator/weaponIK/IKOffsets.h"

namespace game {

DESCRIBE(IKOffsetSpine, spine, head)
DESCRIBE(IKOffsetTransform, position, eulerAngles)

}  // namespace game
