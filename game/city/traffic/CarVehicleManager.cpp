#include "game/city/traffic/CarVehicleManager.h"

#include <algorithm>
#include <exception>

#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/common/Binding.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

BINDING(CarVehicleManager) { builder.BindInterfacesTo<CarVehicleManager>(); }

namespace {

CarVehicleController* VehicleOf(ICarAI& carAI) { return dynamic_cast<CarVehicleController*>(carAI.State().CurrentCar); }

}  // namespace

void CarVehicleManager::Register(ICarAI* carAI) {
    _controllers.push_back({VehicleOf(*carAI), carAI});
    _carVehicles.Add(carAI);
}
void CarVehicleManager::Unregister(ICarAI* carAI) {
    Remove(VehicleOf(*carAI));
    _carVehicles.Remove(carAI);
}
void CarVehicleManager::Register(CarVehicleController* vehicle) {
    _controllers.push_back({vehicle, nullptr});
    _parkedCars.push_back(vehicle);
}
void CarVehicleManager::Unregister(CarVehicleController* vehicle) {
    Remove(vehicle);
    std::erase(_parkedCars, vehicle);
}

void CarVehicleManager::Remove(const CarVehicleController* vehicle) {
    const auto at =
        std::find_if(_controllers.begin(), _controllers.end(), [&](const Car& car) { return car.Vehicle == vehicle; });
    if (at == _controllers.end()) return;
    if (_isStepping) {
        *at = {nullptr, nullptr};
    } else {
        _controllers.erase(at);
    }
}

// Cars may be added and removed in another one's step; an error in one doesn't stop the others.
template <class Step> void CarVehicleManager::ForEach(Step step) {
    if (Clock::TimeScale() == 0) return;
    _isStepping = true;
    for (std::size_t i = 0; i < _controllers.size(); ++i) {
        const Car car = _controllers[i];
        if (car.Vehicle == nullptr) continue;
        try {
            step(car, static_cast<int>(i));
        } catch (const std::exception&) {
            Log::Exception(std::current_exception(), "CarVehicleManager");
        }
    }
    _isStepping = false;
    std::erase_if(_controllers, [](const Car& car) { return car.Vehicle == nullptr; });
}

void CarVehicleManager::Tick() {
    ForEach([](const Car& car, int) { car.Vehicle->UpdateView(Clock::Delta()); });
}

void CarVehicleManager::FixedTick() {
    ForEach([this](const Car& car, int index) {
        if (car.AI != nullptr) car.AI->UpdatePhysics();
        const bool isDriven = car.Vehicle->VehicleSeatSystem()->HasDriver();
        const bool isItsTurn = _fixedFrame % LogicWheelUpdateFrequency == index % LogicWheelUpdateFrequency;
        car.Vehicle->OnUpdatePhysic(isDriven || isItsTurn, Clock::Delta());
    });
    ++_fixedFrame;
}

}  // namespace game
