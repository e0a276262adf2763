#include "game/units/stats/UnitEnergy.h"

#include "engine/base/Math.h"
#include "game/units/stats/UnitEnergyConfig.h"

namespace game {

void UnitEnergy::Update(bool isAttemptToSpend, float deltaTime) {
    float now = energy.Value();
    if (isAttemptToSpend && isAvailable.Value()) {
        if (now > 0) {
            isInactiveRestore = false;
            energy.SetValue(MoveTowards(now, 0, energyConfig.spendEnergySpeed / _endurance * deltaTime));
            return;
        }
        isInactiveRestore = true;
        isAvailable.SetValue(false);
    } else if (!isAttemptToSpend) {
        if (now >= 1 && isAvailable.Value()) return;
        if (now < energyConfig.energyInactivityRange.x) {
            isInactiveRestore = true;
            isAvailable.SetValue(false);
        } else if (now >= energyConfig.energyInactivityRange.y) {
            isAvailable.SetValue(true);
        }
    }
    float speed = isInactiveRestore ? energyConfig.restoreEnergyInactiveSpeed : energyConfig.restoreEnergyBaseSpeed;
    energy.SetValue(MoveTowards(now, 1, speed * deltaTime));
}

void UnitEnergy::Reset() {
    energy.SetValue(1);
    isAvailable.SetValue(true);
    isInactiveRestore = false;
}

}  // namespace game
