#pragma once
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/vehicles/seats/IPassengerControlModule.h"

namespace game {

class SignalBus;

/// Puts people into cars; anyone in the player's seat is pulled out.
class PassengerControlModule final : public Implements<IPassengerControlModule, IInitializable> {
public:
    explicit PassengerControlModule(SignalBus* signalBus);

    void Initialize() override {}
    IVehicleSeatPlace* TryGetSeat(IVehicle* vehicle, IUnit* passenger, bool canStealDriverPlace) override;
    Task<bool> TryTakeVehicleSeat(IVehicle* vehicle, IUnit* passenger, IVehicleSeatPlace* seatPlace,
                                  CancellationToken token) override;

private:
    void Seat(IVehicle* vehicle, IUnit* passenger, IVehicleSeatPlace* seatPlace);

    SignalBus& _signalBus;
};

}  // namespace game
