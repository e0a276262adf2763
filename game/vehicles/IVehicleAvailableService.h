#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IVehicle;

/// Decides which vehicles the player may take.
class IVehicleAvailableService {
public:
    virtual ~IVehicleAvailableService() = default;
    virtual bool CheckFreeCar(const IVehicle* vehicle) const = 0;
    virtual void AddAvailableCar(IVehicle* vehicle) = 0;
    virtual void RemoveAvailableCar(IVehicle* vehicle) = 0;
};
class IVehicleIndicatorsService {
public:
    virtual ~IVehicleIndicatorsService() = default;
    virtual void SpawnWorldSpaceIndicator(IVehicle* vehicle, Vector3 scale) = 0;
    virtual void DestroyWorldSpaceIndicator(IVehicle* vehicle) = 0;
};

}  // namespace game
