#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/scene/Scene.h"
#include "game/city/traffic/ICarMeshService.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/ICarPool.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/VehicleView.h"

namespace game {
namespace {

class CarMeshService final : public Implements<ICarMeshService, INeedInitialize> {
public:
    CarMeshService(IGameFeaturesConfiguration* gameFeaturesConfiguration, ICarPool* carPool,
                   ICarTrafficService* carTrafficService)
        : _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _carPool(carPool),
          _carTrafficService(carTrafficService) {}

    void Initialize() override {
        _retrievals = _carPool->OnCarRetrieve().Subscribe({this, &CarMeshService::OnRetrieveCar});
        SetIsActive(!_gameFeaturesConfiguration->IsCarsMeshDisabled());
    }

    bool IsActive() const override { return _carsRendering; }
    void SetIsActive(bool isActive) override {
        _carsRendering = isActive;
        for (VehicleView* view : Scene::FindAll<VehicleView>()) view->SetForceDisable(!isActive);
        for (ICarAI* car : _carTrafficService->TrafficCars()) SetActiveMesh(car, isActive);
    }

private:
    static void SetActiveMesh(ICarAI* car, bool isActive) {
        const IVehicle* vehicle = car->State().CurrentCar;
        if (vehicle != nullptr && vehicle->View() != nullptr) vehicle->View()->SetForceDisable(!isActive);
    }
    void OnRetrieveCar(ICarAI* car) {
        if (!_carsRendering) SetActiveMesh(car, false);
    }

    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    ICarPool* _carPool;
    ICarTrafficService* _carTrafficService;
    bool _carsRendering = true;
    Subscription _retrievals;
};

}  // namespace

BINDING(CarMeshService) { builder.BindInterfacesTo<CarMeshService>(); }

}  // namespace game
