/*
 * Passes a car's level on to its driver and its controller, each looked up at every change and
 * skipped if absent.
 */
#include "game/world/detail/VehicleCustomLodObserver.h"

#include "engine/scene/SceneObject.h"
#include "game/common/scene/ISimplifyCalculationHandler.h"
#include "game/vehicles/simulation/VehicleController.h"
#include "game/world/detail/CustomLodManager.h"

namespace game {

DESCRIBE_DERIVED(VehicleCustomLodObserver, MovingCustomLodObserver)

ICustomLodGrid* VehicleCustomLodObserver::GetGrid(const CustomLodManager& manager) const {
    return manager.DynamicObjectsGrid();
}
void VehicleCustomLodObserver::OnSetLod(int newLod, int) {
    // The driver knows just two grades: level 0 gives 0, levels 1 and 3 both give 1. The car gets
    // the level unchanged.
    if (auto* driver = Object().Get<ISimplifyCalculationHandler>()) driver->SetSimplificationLevel(newLod > 0 ? 1 : 0);
    if (auto* car = Object().Get<VehicleController>()) car->SetLodLevel(newLod);
}

}  // namespace game
