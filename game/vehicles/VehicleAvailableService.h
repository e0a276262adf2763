#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/IVehicleAvailableService.h"

namespace game {

class IVehiclesProgressService;

/// Vehicles that the player owns, and those made available for this run.
class VehicleAvailableService final : public Implements<IVehicleAvailableService> {
public:
    explicit VehicleAvailableService(IVehiclesProgressService* vehiclesProgressService)
        : _vehiclesProgressService(vehiclesProgressService) {}
    bool CheckFreeCar(const IVehicle* vehicle) const override;
    void AddAvailableCar(IVehicle* vehicle) override;
    void RemoveAvailableCar(IVehicle* vehicle) override;

private:
    IVehiclesProgressService* _vehiclesProgressService;
    std::vector<Ref<IVehicle>> _freeCars;
};

}  // namespace game
