/*
 * Passes the level of an NPC's cell on to the parts of the unit that can do less work. The parts
 * are collected once on awake and then reused for every change of level.
 */
#include "game/world/detail/NPCCustomLodObserver.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/common/scene/ISimplifyCalculationHandler.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/body/SimpleBlobShadow.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/npc/NpcController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/world/detail/CustomLodManager.h"

namespace game {

DESCRIBE_DERIVED(NPCCustomLodObserver, MovingCustomLodObserver)

ICustomLodGrid* NPCCustomLodObserver::GetGrid(const CustomLodManager& manager) const {
    return manager.DynamicObjectsGrid();
}
void NPCCustomLodObserver::OnAwake() {
    // The object must have an IUnit; it is used without a check.
    const IUnit& unit = *Object().Get<IUnit>();
    // A cast gives null if that body or movement can't be simplified, hence the check in
    // OnSetLod().
    _simplificators = {dynamic_cast<ISimplifyCalculationHandler*>(unit.Body()), unit.WeaponController(),
                       dynamic_cast<ISimplifyCalculationHandler*>(unit.Movement()), unit.Shadow(),
                       unit.NpcController()};
}
void NPCCustomLodObserver::OnSetLod(int newLod, int) {
    constexpr int Simplest = 4;
    for (ISimplifyCalculationHandler* handler : _simplificators) {
        // Levels above 4 are cut to 4, so a grid may have more thresholds than the handlers have
        // levels.
        if (handler != nullptr) handler->SetSimplificationLevel(std::clamp(newLod, 0, Simplest));
    }
}

}  // namespace game
