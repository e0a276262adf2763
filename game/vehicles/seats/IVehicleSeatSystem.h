#pragma once
#include <span>

#include "engine/base/Event.h"
#include "game/vehicles/seats/SeatType.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IUnit;

class IVehicleSeatPlace {
public:
    virtual ~IVehicleSeatPlace() = default;
    virtual Event<bool>& SetOccupiedState() = 0;  // someone took it or left it
    virtual bool ControlsAvailable() const = 0;   // it is the driver's seat
    virtual bool IsOccupied() const = 0;
    virtual game::SeatType SeatType() const = 0;
    virtual Transform* PointToSeat() const = 0;
    virtual Transform* TakePlaceArea() const = 0;           // where people get in and out …
    virtual Transform* TakeAnotherPlaceArea() const = 0;    // … and where they get out if that is blocked
    virtual bool OpensFromOutside() const { return true; }  // with somebody in it: nobody pulls him out of a tank
    virtual IUnit* Passenger() const = 0;                   // nullptr: none
    virtual void TakePlace(IUnit* passenger) = 0;
    virtual void Leave() = 0;
};

class IVehicleSeatSystem {
public:
    virtual ~IVehicleSeatSystem() = default;
    virtual Event<bool>& OnDriverSat() = 0;
    virtual std::span<IVehicleSeatPlace* const> SeatPlaces() const = 0;
    virtual bool HasDriver() const = 0;
    virtual IUnit* Driver() const = 0;  // nullptr: none
    virtual void Reset() = 0;           // empties every seat
    virtual void Initialize() = 0;
    virtual IVehicleSeatPlace* GetDriverPlace() const = 0;
    virtual IVehicleSeatPlace* GetFreeSeat() const = 0;  // nullptr: none
};

}  // namespace game
