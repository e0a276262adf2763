#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/IVehicleAvailableService.h"

namespace game {

class IVehiclesProgressService;

/// The vehicles that the player has obtained for good, and those made available while the game runs.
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
