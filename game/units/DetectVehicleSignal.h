#pragma once

namespace game {

class IUnit;
class IVehicle;

/// The vehicles around a unit changed, or it chose a paid one.
struct DetectVehicleSignal {
    IUnit* Unit = nullptr;
    IVehicle* Vehicle = nullptr;  // added, removed or chosen
    bool IsDetected = false;
    bool HasAnyVehicleAround = false;  // one that the unit may take
};

}  // namespace game
