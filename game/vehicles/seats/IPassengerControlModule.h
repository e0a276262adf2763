#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IUnit;
class IVehicle;
class IVehicleSeatPlace;

class IPassengerControlModule {
public:
    virtual ~IPassengerControlModule() = default;
    /// nullptr: none. The player always gets the driver's seat, even if it is taken.
    virtual IVehicleSeatPlace* TryGetSeat(IVehicle* vehicle, IUnit* passenger, bool canStealDriverPlace = false) = 0;
    virtual Task<bool> TryTakeVehicleSeat(IVehicle* vehicle, IUnit* passenger, IVehicleSeatPlace* seatPlace,
                                          CancellationToken token) = 0;
};

}  // namespace game
