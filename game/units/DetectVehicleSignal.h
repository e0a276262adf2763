#pragma once

namespace game {

class IUnit;
class IVehicle;

/// Sent when the vehicles around a unit change, or when it chooses one that costs money.
struct DetectVehicleSignal {
    IUnit* Unit = nullptr;
    IVehicle* Vehicle = nullptr;  // added, removed or chosen
    bool IsDetected = false;
    bool HasAnyVehicleAround = false;  // the unit can take one of them
};

}  // namespace game
