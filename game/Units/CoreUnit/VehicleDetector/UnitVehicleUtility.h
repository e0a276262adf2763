#pragma once

namespace game {

class IUnit;

struct UnitVehicleUtility {
    /// Stands beside its vehicle then, or on top of it where there is no room. False: it is in none.
    static bool TryLeaveVehicle(IUnit* unit);
};

}  // namespace game
