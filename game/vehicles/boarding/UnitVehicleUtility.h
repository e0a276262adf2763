#pragma once

namespace game {

class IUnit;
class IVehicle;
class IVehicleWeapon;

struct UnitVehicleUtility {
    /// Puts the unit next to its vehicle, or on top if there is no room. False: it isn't in one.
    static bool TryLeaveVehicle(IUnit* unit);
    static bool HasFreeDoor(IUnit* unit);  // beside its seat
    /// Seats the unit at once, wherever it is. Locked: it can't leave on its own.
    static void SitToVehicle(IUnit* unit, IVehicle* vehicle, bool lockLeaveFromVehicle);
    /// Seats the unit as soon as its movement allows. False: it is already in there.
    static bool TryRequestSitToCar(IUnit* unit, IVehicle* vehicle);
    static void KillPassengers(IVehicle* vehicle);
    static bool IsPlayerDriver(const IVehicle* vehicle);
    static IVehicleWeapon* GetVehicleWeapon(const IUnit* unit);  // the one it is using; nullptr: none
};

}  // namespace game
