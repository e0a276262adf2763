#include "game/vehicles/seats/VehicleSeatSystem.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(VehicleSeatPlace, _seatType, _controlsAvailable, _opensFromOutside, _pointToSeat, _takePlaceArea,
         _takeAnotherPlaceArea)
DESCRIBE(VehicleSeatSystem, _seatPlaces)

void VehicleSeatPlace::TakePlace(IUnit* passenger) {
    _passenger = passenger;
    _isOccupied = passenger != nullptr;
    _setOccupiedState(_isOccupied);
}

void VehicleSeatSystem::Initialize() {
    if (_seatPlaces.empty()) {
        for (VehicleSeatPlace* seat : Object().GetAllInChildren<VehicleSeatPlace>(true)) _seatPlaces.emplace_back(seat);
    }
    for (const Ref<VehicleSeatPlace>& seat : _seatPlaces) {
        if (!seat) continue;
        _places.push_back(seat.Get());
        if (!seat->ControlsAvailable()) continue;
        if (_driverSeatPlace == nullptr) _driverSeatPlace = seat.Get();
        _seatChanges.Add(seat->SetOccupiedState().Subscribe({this, &VehicleSeatSystem::OnDriverSeat}));
    }
}

void VehicleSeatSystem::OnDriverSeat(bool isOccupied) {
    _hasDriver = std::any_of(_places.begin(), _places.end(), [](const IVehicleSeatPlace* seat) {
        return seat->ControlsAvailable() && seat->IsOccupied();
    });
    if (isOccupied) _onDriverSat(_hasDriver);
}

IUnit* VehicleSeatSystem::Driver() const { return _hasDriver ? _driverSeatPlace->Passenger() : nullptr; }

IVehicleSeatPlace* VehicleSeatSystem::GetFreeSeat() const {
    if (_driverSeatPlace != nullptr && !_driverSeatPlace->IsOccupied()) return _driverSeatPlace;
    const auto free =
        std::find_if(_places.begin(), _places.end(), [](const auto* seat) { return !seat->IsOccupied(); });
    return free == _places.end() ? nullptr : *free;
}

void VehicleSeatSystem::Reset() {
    for (IVehicleSeatPlace* seat : _places) seat->Leave();
}

}  // namespace game
