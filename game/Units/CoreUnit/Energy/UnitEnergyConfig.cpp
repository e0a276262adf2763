#include "game/Units/CoreUnit/Energy/UnitEnergyConfig.h"

namespace game {

DESCRIBE(UnitEnergyConfig, energyInactivityRange, restoreEnergyBaseSpeed, restoreEnergyInactiveSpeed, spendEnergySpeed)

}  // namespace game
