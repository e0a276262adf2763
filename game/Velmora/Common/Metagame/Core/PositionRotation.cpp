/*
 * Describes PositionRotation by its Position and Rotation fields through DESCRIBE.
 */
#include "game/Velmora/Common/Metagame/Core/PositionRotation.h"

namespace game {

DESCRIBE(PositionRotation, Position, Rotation)

}  // namespace game
