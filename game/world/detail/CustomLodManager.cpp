/*
 * Owns three separate grids and moves their common anchor to the camera on each tick. The grids
 * exist from construction, so observers can register before Initialize(), but no anchor is passed
 * on until then.
 */
#include "game/world/detail/CustomLodManager.h"

#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"
#include "game/common/Binding.h"
#include "game/common/CameraUtility.h"
#include "game/world/detail/CustomLodConfigurations.h"

namespace game {

BINDING(CustomLodManager) { builder.BindInterfacesTo<CustomLodManager>(); }

CustomLodManager::CustomLodManager(ICustomLodConfigurations* configurations)
    : _baseGrid(MakeOwned<CustomLodGrid>(configurations->DefaultGrid())),
      _dynamicObjectsGrid(MakeOwned<CustomLodGrid>(configurations->DynamicObjectsGrid())),
      _missionsGrid(MakeOwned<CustomLodGrid>(configurations->MissionsGrid())) {
    s_instance = this;
}
CustomLodManager::~CustomLodManager() {
    // If a newer manager has already taken the place, destroying this one must not clear it.
    if (s_instance == this) s_instance = nullptr;
}

bool CustomLodManager::TryFindAnchor() {
    // The camera is looked up again only while the reference is empty; without one, the tick is
    // skipped.
    if (!_anchorTransform) _anchorTransform = CameraUtility::GetCachedCamera();
    return static_cast<bool>(_anchorTransform);
}
void CustomLodManager::Tick() {
    if (!_isInitialized || !TryFindAnchor()) return;
    const Vector3 anchor = _anchorTransform->Position();
    for (ICustomLodGrid* grid : {BaseGrid(), DynamicObjectsGrid(), MissionsGrid()}) {
        grid->UpdateAnchorPosition(OnGround(anchor));
    }
}

}  // namespace game
