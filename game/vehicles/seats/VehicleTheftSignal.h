/*
 * Carries one vehicle and two units, all null until set.
 */
#pragma once

namespace game {

class IUnit;
class IVehicle;

struct VehicleTheftSignal {
    IVehicle* Vehicle = nullptr;
    IUnit* Thief = nullptr;
    IUnit* Driver = nullptr;
};

}  // namespace game
