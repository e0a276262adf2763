#include "game/vehicles/VehicleAvailableService.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/metagame/progress/IVehiclesProgressService.h"

namespace game {

BINDING(VehicleAvailableService) { builder.BindInterfacesTo<VehicleAvailableService>(); }

bool VehicleAvailableService::CheckFreeCar(const IVehicle* vehicle) const {
    return std::find(_freeCars.begin(), _freeCars.end(), vehicle) != _freeCars.end() ||
           _vehiclesProgressService->IsCarObtained(vehicle->VehicleId());
}
void VehicleAvailableService::AddAvailableCar(IVehicle* vehicle) {
    if (std::ranges::find(_freeCars, vehicle) == _freeCars.end()) _freeCars.emplace_back(vehicle);
}
void VehicleAvailableService::RemoveAvailableCar(IVehicle* vehicle) { std::erase(_freeCars, vehicle); }

}  // namespace game
