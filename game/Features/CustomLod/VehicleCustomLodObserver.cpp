#include "game/Features/CustomLod/VehicleCustomLodObserver.h"

#include "engine/scene/SceneObject.h"
#include "game/Features/CustomLod/CustomLodManager.h"
#include "game/Features/CustomLod/ISimplifyCalculationHandler.h"
#include "game/Mervax/GamePlay/VehicleController.h"

namespace game {

DESCRIBE_DERIVED(VehicleCustomLodObserver, MovingCustomLodObserver)

ICustomLodGrid* VehicleCustomLodObserver::GetGrid(const CustomLodManager& manager) const {
    return manager.DynamicObjectsGrid();
}
void VehicleCustomLodObserver::OnSetLod(int newLod, int) {
    if (auto* driver = Object().Get<ISimplifyCalculationHandler>()) driver->SetSimplificationLevel(newLod > 0 ? 1 : 0);
    if (auto* car = Object().Get<VehicleController>()) car->SetLodLevel(newLod);
}

}  // namespace game
