#include "game/units/stats/UnitEnergyConfig.h"

namespace game {

DESCRIBE(UnitEnergyConfig, energyInactivityRange, restoreEnergyBaseSpeed, restoreEnergyInactiveSpeed, spendEnergySpeed)

}  // namespace game
