#include "game/units/movement/MovementStats.h"

namespace game {

DESCRIBE(MovementSpeed, movementSmooth, animationSmooth, rotationSpeed, walkByDefault)
DESCRIBE(MovementStats, freeMovement, strafeMovement, walkSpeed, runSpeed, aimWalkSpeed, aimRunSpeed,
         rotateAcceleration, movementSpeedFading, movementSpeedAcceleration, useLeanMovementAnim, leanSmooth,
         useTurnOnSpotAnim, turnOnSpotSmooth)

}  // namespace game
