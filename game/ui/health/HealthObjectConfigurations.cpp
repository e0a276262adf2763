#include "game/ui/health/HealthObjectConfigurations.h"

namespace game {

DESCRIBE(HealthObjectConfigurations, unitHealthOffset, vehicleHealthBarOffset)

}  // namespace game
