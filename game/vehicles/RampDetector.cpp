#include "game/vehicles/RampDetector.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/common/statistics/Analytics.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE(RampDetector)

void RampDetector::OnTriggerEntered(Collider&, Collider& other) {
    auto* vehicle = other.Object().Get<IVehicle>();
    if (vehicle == nullptr || std::ranges::find(_vehicles, vehicle) != _vehicles.end()) return;
    _vehicles.emplace_back(vehicle);
    Analytics::TrampolineStarted(vehicle->VehicleName(), static_cast<float>(vehicle->SpeedKmH().Value()));
}
void RampDetector::OnTriggerLeft(Collider&, Collider& other) {
    auto* vehicle = other.Object().Get<IVehicle>();
    if (vehicle == nullptr || std::erase(_vehicles, vehicle) == 0) return;
    Analytics::TrampolineFinished(vehicle->VehicleName(), static_cast<float>(vehicle->SpeedKmH().Value()));
}

}  // namespace game
