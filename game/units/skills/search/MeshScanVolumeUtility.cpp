#include "game/units/skills/search/MeshScanVolumeUtility.h"

#include "engine/base/Geometry.h"
#include "game/common/math/MathUtility.h"
#include "game/units/skills/search/MeshScanVolumeConfig.h"

namespace game {
namespace {

constexpr Vector3 Forward{0, 0, 1};

Vector3 NearEdge(const MeshScanVolumeConfig& config) { return {config.closeEllipse.x, 0, config.availableDistance.x}; }

}  // namespace

Vector3 MeshScanVolumeUtility::GetGeneratrix(const MeshScanVolumeConfig& config) {
    Vector3 farEdge{config.farEllipse.x, 0, config.availableDistance.x + config.availableDistance.y};
    return farEdge - NearEdge(config);
}

float MeshScanVolumeUtility::GetGeneratrixAngle(const MeshScanVolumeConfig& config) {
    return Angle(Forward, GetGeneratrix(config));
}

Vector3 MeshScanVolumeUtility::GetExtendedConeOrigin(const MeshScanVolumeConfig& config) {
    Vector3 tip{0};
    MathUtility::LinesIntersection(tip, NearEdge(config), -Normalized(GetGeneratrix(config)), Vector3{0}, -Forward);
    return tip;
}

}  // namespace game
