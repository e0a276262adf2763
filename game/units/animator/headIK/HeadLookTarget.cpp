/*
 * Tells where to look on a target and whether it can be seen from a point. IsVisible goes from
 * cheap to costly: the hidden flag, the distance, then, depending on visibleCheckType, no ray, one
 * to the middle of the box, or up to eight to its corners, ending at the first clear one. The rays
 * aim at the box even where lookPointTarget puts the look point elsewhere.
 */
#include "game/units/animator/headIK/HeadLookTarget.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace game {

void HeadLookTarget::OnStart() { Object().SetLayer(static_cast<int>(Layer::HeadTrack)); }

Vector3 HeadLookTarget::lookPoint() const {
    return lookPointTarget != nullptr ? lookPointTarget->Position() : GetTransform().ToWorld(centerArea);
}

std::array<Vector3, 8> LookTargetHelper::LookPoints(const HeadLookTarget& target) {
    std::array<Vector3, 8> points;
    for (std::size_t i = 0; i < points.size(); ++i) {
        // Bit 0 of i picks the x side, bit 1 the y side, bit 2 the z side. So 5, binary 101, gives
        // (1, 1, 1), as y starts at the top.
        Vector3 side(i & 1 ? 1 : -1, i & 2 ? -1 : 1, i & 4 ? 1 : -1);
        points[i] = target.GetTransform().ToWorld(target.centerArea + side * target.sizeArea);
    }
    return points;
}

bool LookTargetHelper::IsVisible(const HeadLookTarget& target, Vector3 from, std::uint32_t layerMask) {
    if (target.HideObject) return false;
    // Measured to the object's own position, not to the middle of its box.
    if (target.useLimitToDetect && Distance(from, target.GetTransform().Position()) > target.minDistanceToDetect) {
        return false;
    }
    auto isClear = [&](Vector3 point) { return CastPoint(target, from, point, layerMask); };
    switch (target.visibleCheckType) {
        case VisibleCheckType::None:
            return true;
        case VisibleCheckType::SingleCast:
            return isClear(target.GetTransform().ToWorld(target.centerArea));
        case VisibleCheckType::BoxCast: {
            std::array<Vector3, 8> points = LookPoints(target);
            return std::any_of(points.begin(), points.end(), isClear);
        }
    }
    return false;
}

bool LookTargetHelper::CastPoint(const HeadLookTarget& target, Vector3 from, Vector3 point, std::uint32_t layerMask) {
    RayHit hit;
    Vector3 way = point - from;
    if (Physics::Raycast(from, Normalized(way), Length(way), layerMask, {&hit, 1}) == 0) return true;
    // The ray may end on the target itself. A hit on another transform, even a child of the
    // target, counts as an obstacle.
    return &hit.Hit->GetTransform() == &target.GetTransform();
}

DESCRIBE(HeadLookTarget, ignoreHeadTrackAngle, lookPointTarget, centerArea, sizeArea, useLimitToDetect,
         minDistanceToDetect, visibleCheckType, HideObject)

}  // namespace game
