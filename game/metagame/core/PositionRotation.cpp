/*
 * Describes both fields of PositionRotation to the engine's type system.
 */
#include "game/metagame/core/PositionRotation.h"

namespace game {

DESCRIBE(PositionRotation, Position, Rotation)

}  // namespace game
