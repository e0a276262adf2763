#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

class VehicleSeatPlace : public Component, public IVehicleSeatPlace {
public:
    Event<bool>& SetOccupiedState() override { return _setOccupiedState; }
    bool ControlsAvailable() const override { return _controlsAvailable; }
    bool IsOccupied() const override { return _isOccupied; }
    game::SeatType SeatType() const override { return _seatType; }
    Transform* PointToSeat() const override { return _pointToSeat.Get(); }
    Transform* TakePlaceArea() const override { return _takePlaceArea.Get(); }
    Transform* TakeAnotherPlaceArea() const override { return _takeAnotherPlaceArea.Get(); }
    bool OpensFromOutside() const override { return _opensFromOutside; }
    IUnit* Passenger() const override { return _passenger; }
    void TakePlace(IUnit* passenger) override;
    void Leave() override { TakePlace(nullptr); }

private:
    game::SeatType _seatType = game::SeatType::Default;
    bool _controlsAvailable = false;
    bool _opensFromOutside = true;
    Ref<Transform> _pointToSeat, _takePlaceArea, _takeAnotherPlaceArea;
    Event<bool> _setOccupiedState;
    IUnit* _passenger = nullptr;
    bool _isOccupied = false;

    DESCRIBED(VehicleSeatPlace)
};

class VehicleSeatSystem : public Component, public IVehicleSeatSystem {
public:
    Event<bool>& OnDriverSat() override { return _onDriverSat; }
    std::span<IVehicleSeatPlace* const> SeatPlaces() const override { return _places; }
    bool HasDriver() const override { return _hasDriver; }
    IUnit* Driver() const override;
    void Reset() override;
    void Initialize() override;
    IVehicleSeatPlace* GetDriverPlace() const override { return _driverSeatPlace; }
    IVehicleSeatPlace* GetFreeSeat() const override;

private:
    void OnDriverSeat(bool isOccupied);

    std::vector<Ref<VehicleSeatPlace>> _seatPlaces;  // if empty, all below it
    std::vector<IVehicleSeatPlace*> _places;
    IVehicleSeatPlace* _driverSeatPlace = nullptr;
    bool _hasDriver = false;
    Event<bool> _onDriverSat;
    Subscriptions _seatChanges;

    DESCRIBED(VehicleSeatSystem)
};

}  // namespace game
