/*
 * Sets both cover facts to false; initialisation runs the same reset.
 */
#include "game/Units/AI/Sensors/ShelterSensor.h"

namespace game {

DESCRIBE_DERIVED(ShelterSensor, UnitComponent)

void ShelterSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    Set(Keys::IsInShelter, false);
    Set(Keys::IsHiding, false);
}

}  // namespace game
