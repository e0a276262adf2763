/*
 * Finds the corners of a box collider in the world and builds its four upright sides from them.
 * GetVertices() fixes the order of the corners, and the index tables pick each side's four from
 * it, so the two must be changed together. The top and bottom are not included.
 */
#include "game/common/BoxColliderUtility.h"

#include "engine/base/Geometry.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Transform.h"

namespace game {
namespace {

/// Bottom left and right, then top left and right.
using SurfaceIndexes = std::array<std::size_t, 4>;
// Corners 0 to 3 are the bottom and 4 to 7 the top, each directly above the one numbered 4 less.
constexpr SurfaceIndexes TowardsBack{0, 3, 4, 7}, TowardsRight{3, 2, 7, 6}, TowardsFront{2, 1, 6, 5},
    TowardsLeft{1, 0, 5, 4};

Surface GetSurface(Vector3 center, const BoxColliderUtility::Corners& vertices, const SurfaceIndexes& indexes) {
    Vector3 leftBottom = vertices[indexes[0]], rightBottom = vertices[indexes[1]], leftTop = vertices[indexes[2]];
    Vector3 normal = Normalized(Cross(rightBottom - leftBottom, leftTop - leftBottom));
    Surface surface(leftBottom, rightBottom, leftTop, vertices[indexes[3]], normal);
    // Compared with the way out from the box's centre, so the normal ends up pointing outwards
    // whichever way the cross product came out.
    if (Dot(surface.Center - center, normal) < 0) surface.Normal = -normal;  // the box is mirrored
    return surface;
}

}  // namespace

BoxColliderUtility::Corners BoxColliderUtility::GetVertices(const BoxCollider& boxCollider,
                                                            const Transform& transform) {
    constexpr Vector3 Directions[] = {{-1, -1, -1}, {-1, -1, 1}, {1, -1, 1}, {1, -1, -1},
                                      {-1, 1, -1},  {-1, 1, 1},  {1, 1, 1},  {1, 1, -1}};
    Corners corners;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        // The signs choose the corner: a size of (2, 4, 6) puts corner 0 at (-1, -2, -3) from the
        // collider's centre, before the transform is applied.
        corners[i] = transform.ToWorld(boxCollider.Centre() + boxCollider.Size() * 0.5f * Directions[i]);
    }
    return corners;
}

std::array<Surface, 4> BoxColliderUtility::GetSurfaces(const BoxCollider& boxCollider, const Transform& transform,
                                                       bool clockwise) {
    Corners corners = GetVertices(boxCollider, transform);
    Vector3 center = transform.ToWorld(boxCollider.Centre());
    auto side = [&](const SurfaceIndexes& indexes) { return GetSurface(center, corners, indexes); };
    // Only the order differs, exactly reversed; the surfaces themselves are the same. Sides next
    // to each other in the result share an edge.
    if (clockwise) return {side(TowardsLeft), side(TowardsFront), side(TowardsRight), side(TowardsBack)};
    return {side(TowardsBack), side(TowardsRight), side(TowardsFront), side(TowardsLeft)};
}

}  // namespace game
