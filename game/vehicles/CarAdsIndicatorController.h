#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class CarVehicleController;
class IVehicleAvailableService;
class IVehicleIndicatorsService;
class VehicleDestroyableObject;

/// A vehicle that must first be made available: until then it stands frozen under its indicator.
class CarAdsIndicatorController : public Component {
public:
    void Construct(IVehicleIndicatorsService* vehicleIndicatorsService,
                   IVehicleAvailableService* vehicleAvailableService) {
        _vehicleIndicatorsService = vehicleIndicatorsService;
        _vehicleAvailableService = vehicleAvailableService;
    }

protected:
    void OnStart() override;
    void OnDestroyed() override;

private:
    bool IsAvailable() const;
    Routine SettleThenFreeze();
    void OnDriverSat(bool hasDriver);
    void Open();
    void OnVehicleRestore();

    CarVehicleController* _vehicle = nullptr;
    VehicleDestroyableObject* _destroyableObject = nullptr;
    Vector3 _indicatorScale{1};
    IVehicleIndicatorsService* _vehicleIndicatorsService = nullptr;
    IVehicleAvailableService* _vehicleAvailableService = nullptr;

    DESCRIBED(CarAdsIndicatorController)
};

}  // namespace game
