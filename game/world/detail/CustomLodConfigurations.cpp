/*
 * Derives the numbers a grid is built from: resolution, origin, update radius and level resolver.
 * Each of the three getters at the end wraps another part of the same bundle. Every division by
 * the cell size goes through CellSize(), so a bad size throws before it can be used.
 */
#include "game/world/detail/CustomLodConfigurations.h"

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "game/common/Binding.h"
#include "game/world/detail/BaseLodLevelResolver.h"
#include "game/world/detail/CustomLodBundleConfig.h"

namespace game {

BINDING(CustomLodConfigurations) { builder.BindInterfacesTo<CustomLodConfigurations>(); }

int CustomLodGridConfigurations::MaxCellUpdatesAtFrame() const { return _config->gridConfig.maxCellUpdatesAtFrame; }
float CustomLodGridConfigurations::CellSize() const {
    const float size = _config->gridConfig.gridCeilSize;
    // Written as a negation so that NaN is rejected as well as zero and negative sizes.
    if (!(size > 0)) throw InvalidOperationError("The cells of a grid for levels of detail have no size");
    return size;
}
// The casts drop a partial cell: 105 m with cells of 10 m gives 10 cells, and the last 5 m lie
// outside the grid.
std::array<int, 2> CustomLodGridConfigurations::GridResolution() const {
    const Vector2 size = _config->gridConfig.gridSize / CellSize();
    return {static_cast<int>(size.x), static_cast<int>(size.y)};
}
// The corner with the lowest x and z; a centre of 0 and a size of 100 give -50.
Vector2 CustomLodGridConfigurations::GridOrigin() const {
    return _config->gridConfig.mapCenter - _config->gridConfig.gridSize * 0.5f;
}
int CustomLodGridConfigurations::UpdateLodLevelRadius() const {
    const auto& distances = _config->lodLevelConfig.lodDistanceThreshold;
    if (distances.empty()) throw InvalidOperationError("A grid for levels of detail has no distances");
    // The last distance is the farthest because they ascend. 95 m with cells of 10 m gives 9 + 1 =
    // 10 cells.
    return static_cast<int>(distances.back() / CellSize()) + 1;
}
std::shared_ptr<ILodLevelResolver> CustomLodGridConfigurations::GetLodLevelResolver() const {
    return MakeShared<BaseLodLevelResolver>(_config->lodLevelConfig.lodDistanceThreshold);
}

CustomLodGridConfigurations CustomLodConfigurations::DefaultGrid() const {
    return CustomLodGridConfigurations(_config->defaultConfig);
}
CustomLodGridConfigurations CustomLodConfigurations::DynamicObjectsGrid() const {
    return CustomLodGridConfigurations(_config->dynamicObjectsConfig);
}
CustomLodGridConfigurations CustomLodConfigurations::MissionsGrid() const {
    return CustomLodGridConfigurations(_config->missionsLodConfig);
}

}  // namespace game
