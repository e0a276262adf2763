#include "game/Features/HealthObjects/HealthObjectConfigurations.h"

namespace game {

DESCRIBE(HealthObjectConfigurations, unitHealthOffset, vehicleHealthBarOffset)

}  // namespace game
