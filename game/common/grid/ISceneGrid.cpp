#include "game/common/grid/ISceneGrid.h"

#include "game/common/grid/ISceneGridService.h"

namespace game {

std::span<const DynamicObjectGroupId> SceneGridUtility::AllGroups() {
    static const DynamicObjectGroupId All[] = {NpcDynamicObjectGroup, ProstituteDynamicObjectGroup,
                                               CarDynamicObjectGroup, NavigationDynamicObjectGroup};
    return All;
}

}  // namespace game
