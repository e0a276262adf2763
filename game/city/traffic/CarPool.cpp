#include "game/city/traffic/CarPool.h"

#include <algorithm>

#include "engine/container/ObjectResolver.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/city/traffic/driving/CarAIController.h"
#include "game/common/Binding.h"
#include "game/common/scene/IDetailLimiter.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/units/IUnit.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {
namespace {

constexpr Vector3 ParkingPlace{0, 0, 10000};

}  // namespace

BINDING(CarFactory) { builder.BindInterfacesTo<CarFactory>(); }
BINDING(CarPool) { builder.BindInterfacesTo<CarPool>(); }

ICarAI* CarFactory::Spawn(const CarConfiguration& carConfiguration) {
    SceneObject* object = SceneObject::Clone(*carConfiguration.prefab, nullptr, false);
    object->KeepAcrossScenes();
    _resolver.Inject(*object);
    _resolver.Resolve<IDetailLimiter>()->LimitLods(*object);
    auto* car = object->Get<CarAIController>();
    car->Construct(_roadsSystemService, _carVehicleManager, _gameFeaturesConfiguration, _npcProvider,
                   _carAIConfigurations, _crimeStarsSystem, _navigationController, _playerProvider, _carVehicleProvider,
                   _carTrafficService.Get());
    car->Construct(carConfiguration);
    object->SetActive(true);
    _onCarSpawn(car);
    return car;
}

Task<> CarPool::Prewarm(const CarConfiguration& carConfiguration, int amount) {
    return Make(&carConfiguration, amount);
}
Task<> CarPool::Make(const CarConfiguration* carConfiguration, int amount) {
    for (int i = 0; i < amount; ++i) Return(Spawn(*carConfiguration));
    co_return;
}

ICarAI* CarPool::Spawn(const CarConfiguration& carConfiguration) {
    ++_made[&carConfiguration];
    return _factory.Spawn(carConfiguration);
}

bool CarPool::IsFree(const CarConfiguration& carConfiguration) const {
    const auto* parked = _pooledCars.Find(&carConfiguration);
    return parked != nullptr && !parked->empty();
}
bool CarPool::HasMany(const CarConfiguration& carConfiguration) const {
    constexpr int Many = 4;
    const int* made = _made.Find(&carConfiguration);
    return made != nullptr && *made >= Many;
}

ICarAI* CarPool::Take(const CarConfiguration& carConfiguration) {
    std::vector<ICarAI*>& parked = _pooledCars[&carConfiguration];
    if (parked.empty()) return nullptr;
    ICarAI* car = parked.front();
    parked.erase(parked.begin());
    return car;
}
ICarAI* CarPool::Retrieve(const CarConfiguration& carConfiguration) {
    ICarAI* car = Take(carConfiguration);
    if (car == nullptr) car = Spawn(carConfiguration);
    car->SetActive(true);
    _onCarRetrieve(car);
    return car;
}
ICarAI* CarPool::Retrieve(const CarConfiguration& carConfiguration, Vector3 position, Quaternion rotation) {
    ICarAI* car = Take(carConfiguration);
    if (car == nullptr) {
        car = Spawn(carConfiguration);
        car->SetActive(false);
    }
    car->State().Body->SetPosition(position);
    car->State().Body->SetRotation(rotation);
    car->SetActive(true);
    _onCarRetrieve(car);
    return car;
}

void CarPool::Return(ICarAI* car) {
    std::vector<ICarAI*>& parked = _pooledCars[car->Configuration()];
    if (std::find(parked.begin(), parked.end(), car) != parked.end()) return;
    IVehicle* vehicle = car->State().CurrentCar;
    for (IVehicleSeatPlace* seat : vehicle->VehicleSeatSystem()->SeatPlaces()) {
        IUnit* passenger = seat->Passenger();
        if (passenger == nullptr) continue;
        UnitVehicleUtility::TryLeaveVehicle(passenger);
        if (!passenger->IsPlayer()) _unitFactory.Return(passenger);
    }
    car->Reset();
    vehicle->Sleep();
    car->SetActive(false);
    // Moved only when inactive: otherwise the simulation would check everything on the way there.
    car->State().Body->SetPosition(ParkingPlace);
    car->State().Body->SetRotation(Quaternion{1, 0, 0, 0});
    parked.push_back(car);
    _signalObserver.Fire(CarReturnedToPoolSignal{vehicle});
}

}  // namespace game
