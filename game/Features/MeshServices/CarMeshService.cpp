#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/scene/Scene.h"
#include "game/Features/MeshServices/ICarMeshService.h"
#include "game/Features/Traffic/CarState.h"
#include "game/Features/Traffic/ICarAI.h"
#include "game/Features/Traffic/ICarPool.h"
#include "game/Features/Traffic/ICarTrafficService.h"
#include "game/Infrastructure/INeedInitialize.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Vehicles/IVehicle.h"
#include "game/Vehicles/VehicleView.h"
#include "game/Velmora/Common/Metagame/Configuration/IGameFeaturesConfiguration.h"

namespace game {
namespace {

class CarMeshService final : public Implements<ICarMeshService, INeedInitialize, IDisposable> {
public:
    CarMeshService(IGameFeaturesConfiguration* gameFeaturesConfiguration, ICarPool* carPool,
                   ICarTrafficService* carTrafficService)
        : _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _carPool(carPool),
          _carTrafficService(carTrafficService) {}

    void Initialize() override {
        _carPool->OnCarRetrieve().Add({this, &CarMeshService::OnRetrieveCar});
        SetIsActive(!_gameFeaturesConfiguration->IsCarsMeshDisabled());
    }
    void Dispose() override { _carPool->OnCarRetrieve().Remove({this, &CarMeshService::OnRetrieveCar}); }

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
};

}  // namespace

BINDING(CarMeshService) { builder.BindInterfacesTo<CarMeshService>(); }

}  // namespace game
