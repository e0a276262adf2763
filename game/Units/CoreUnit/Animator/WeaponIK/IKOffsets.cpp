/*
 * Describes the spine and head offsets, and the transforms' fields.
 */
#include "game/Units/CoreUnit/Animator/WeaponIK/IKOffsets.h"

namespace game {

DESCRIBE(IKOffsetSpine, spine, head)
DESCRIBE(IKOffsetTransform, position, eulerAngles)

}  // namespace game
