#pragma once

namespace game {

class IUnit;
class IVehicle;
class IVehicleWeapon;

struct UnitVehicleUtility {
    /// Stands beside its vehicle then, or on top of it where there is no room. False: it is in none.
    static bool TryLeaveVehicle(IUnit* unit);
    /// At once, wherever it is. Locked: it can't leave by itself.
    static void SitToVehicle(IUnit* unit, IVehicle* vehicle, bool lockLeaveFromVehicle);
    /// As soon as its movement lets it. False: it sits there already.
    static bool TryRequestSitToCar(IUnit* unit, IVehicle* vehicle);
    static void KillPassengers(IVehicle* vehicle);
    static bool IsPlayerDriver(const IVehicle* vehicle);
    static IVehicleWeapon* GetVehicleWeapon(const IUnit* unit);  // that it sits at; nullptr: none
};

}  // namespace game
