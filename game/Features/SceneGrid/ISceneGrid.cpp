#include "game/Features/SceneGrid/ISceneGrid.h"

#include "game/Features/SceneGrid/ISceneGridService.h"

namespace game {

std::span<const DynamicObjectGroupId> SceneGridUtility::AllGroups() {
    static const DynamicObjectGroupId All[] = {NpcDynamicObjectGroup, ProstituteDynamicObjectGroup,
                                               CarDynamicObjectGroup, NavigationDynamicObjectGroup};
    return All;
}

}  // namespace game
