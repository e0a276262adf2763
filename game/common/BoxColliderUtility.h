#pragma once
#include <array>

#include "engine/base/Vector.h"

namespace engine {
class BoxCollider;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

/// One upright side of a box.
struct Surface {
    Surface(Vector3 leftBottom, Vector3 rightBottom, Vector3 leftTop, Vector3 rightTop, Vector3 normal)
        : LeftBottom(leftBottom),
          RightBottom(rightBottom),
          LeftTop(leftTop),
          RightTop(rightTop),
          Normal(normal),
          Center((leftBottom + rightBottom + leftTop + rightTop) * 0.25f) {}
    Vector3 LeftBottom, RightBottom, LeftTop, RightTop;
    Vector3 Normal;  // points away from the box
    Vector3 Center;
};

struct BoxColliderUtility {
    using Corners = std::array<Vector3, 8>;
    /// The four bottom corners, then the four above them, placed by the transform, which needn't be the collider's own.
    static Corners GetVertices(const BoxCollider& boxCollider, const Transform& transform);
    /// Clockwise: the sides towards -x, z, x, -z; otherwise the reverse, starting with -z.
    static std::array<Surface, 4> GetSurfaces(const BoxCollider& boxCollider, const Transform& transform,
                                              bool clockwise);
};

}  // namespace game
