/*
 * Gives out four dynamic object groups as a view of a function-local static array, so the span
 * outlives the call.
 */
#include "game/world/grid/ISceneGrid.h"

#include "game/world/grid/ISceneGridService.h"

namespace game {

std::span<const DynamicObjectGroupId> SceneGridUtility::AllGroups() {
    static const DynamicObjectGroupId All[] = {NpcDynamicObjectGroup, ProstituteDynamicObjectGroup,
                                               CarDynamicObjectGroup, NavigationDynamicObjectGroup};
    return All;
}

}  // namespace game
