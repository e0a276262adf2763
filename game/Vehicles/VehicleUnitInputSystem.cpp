#include "game/Vehicles/VehicleUnitInputSystem.h"

namespace game {

DESCRIBE(VehicleUnitInputSystem)

}  // namespace game
