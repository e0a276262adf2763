#pragma once
#include "game/Units/AI/Sensors/UnitLocalSensor.h"

namespace game {

/// Whether it is in cover. Nobody takes any yet.
class ShelterSensor : public BaseUnitLocalSensor {
public:
    void Reset() override;

private:
    void OnInitialize() override { Reset(); }

    DESCRIBED(ShelterSensor)
};

}  // namespace game
