#include "game/vehicles/VehicleUnitInputSystem.h"

namespace game {

DESCRIBE(VehicleUnitInputSystem)

}  // namespace game
