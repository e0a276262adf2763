#include "game/Features/CustomLod/NPCCustomLodObserver.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/Features/CustomLod/CustomLodManager.h"
#include "game/Features/CustomLod/ISimplifyCalculationHandler.h"
#include "game/Features/Meshes/SimpleBlobShadow.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Movement/IUnitMovement.h"
#include "game/Units/NPC/NpcController.h"
#include "game/Units/TestShooterMechanics/IWeaponController.h"

namespace game {

DESCRIBE_DERIVED(NPCCustomLodObserver, MovingCustomLodObserver)

ICustomLodGrid* NPCCustomLodObserver::GetGrid(const CustomLodManager& manager) const {
    return manager.DynamicObjectsGrid();
}
void NPCCustomLodObserver::OnAwake() {
    const IUnit& unit = *Object().Get<IUnit>();
    _simplificators = {dynamic_cast<ISimplifyCalculationHandler*>(unit.Body()), unit.WeaponController(),
                       dynamic_cast<ISimplifyCalculationHandler*>(unit.Movement()), unit.Shadow(),
                       unit.NpcController()};
}
void NPCCustomLodObserver::OnSetLod(int newLod, int) {
    constexpr int Simplest = 4;
    for (ISimplifyCalculationHandler* handler : _simplificators) {
        if (handler != nullptr) handler->SetSimplificationLevel(std::clamp(newLod, 0, Simplest));
    }
}

}  // namespace game
