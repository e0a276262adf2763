#include "game/city/crowd/CrowdUtility.h"

#include <memory>

#include "game/city/population/DynamicObjectGroups.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"

namespace game {

IUnit* CrowdUtility::Bring(const UnitBlueprintConfig& who, Vector3 place, Quaternion rotation, IUnitFactory& units,
                           IDynamicObjectsService& streets) {
    auto* crowd = dynamic_cast<NpcDynamicObjectGroup*>(streets.GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    if (crowd == nullptr) return nullptr;
    BaseNpcBlueprint blueprint;
    blueprint.SetUnit(who)
        .SetPositionAndRotation(place, rotation)
        .AddAction(std::make_shared<EnableNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    IUnit* unit = units.SpawnNpc(blueprint);
    return crowd->TryInsert(unit) ? unit : nullptr;
}

}  // namespace game
