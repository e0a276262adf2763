/*
 * Gives the shapes of a model above a height their colliders. Plain upright boxes get a box
 * collider; for other shapes CornersOf samples points on the surface, and a convex hull is made of
 * them. A cylinder that closes the one below it is merged into that one's hull, so the order of
 * the shapes in the model matters.
 */
#include "game/world/buildings/SolidRoof.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(SolidRoof, _from)

namespace {

/// On the surface of a shape, so that their hull looks like it.
std::vector<Vector3> CornersOf(const Shape& shape) {
    std::vector<Vector3> corners;
    const auto ring = [&](float height, float width) {  // both from -0.5 to 0.5
        // Goes from 0 at the bottom to 1 at the top, so taper and shear take full effect only
        // there. With a taper of 0 the upper ring shrinks to a point.
        const float up = height + 0.5f;
        const auto add = [&](float x, float z) {
            const Vector3 place{x * Lerp(1, shape.Taper.x, up), height, z * Lerp(1, shape.Taper.y, up)};
            corners.push_back(shape.Position + shape.Rotation * (place * shape.Size + Vector3{0, 0, shape.Shear * up}));
        };
        if (shape.Form == Solid::Box) {
            for (const float x : {-width, width}) {
                for (const float z : {-width, width}) add(x, z);
            }
            return;
        }
        const int count = std::max(shape.Size.x, shape.Size.z) < 4 ? 8 : 20;
        for (int i = 0; i < count; ++i) {
            const float angle = 2 * Pi * (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
            add(width * std::cos(angle), width * std::sin(angle));
        }
    };
    if (shape.Form == Solid::Ball) {
        // Slices of a ball of radius 0.5: at a height of 0.43 the ring's radius is about 0.26, and
        // at the poles it is 0.
        for (const float height : {-0.5f, -0.43f, -0.25f, 0.0f, 0.25f, 0.43f, 0.5f})
            ring(height, std::sqrt(0.25f - height * height));
    } else {
        ring(-0.5f, 0.5f);
        ring(0.5f, 0.5f);
    }
    return corners;
}

/// Of a tank: they share a collider.
bool IsLid(const Shape& shape, const Shape& below) {
    const Vector3 way = shape.Position - below.Position;
    return shape.Form == Solid::Cylinder && below.Form == Solid::Cylinder && way.x == 0 && way.z == 0 &&
           way.y < (shape.Size.y + below.Size.y) / 2 + 0.01f && std::abs(shape.Size.x / below.Size.x - 1) < 0.2f;
}

}  // namespace

void SolidRoof::OnCreated() {
    const auto* renderer = Object().Get<ShapeRenderer>();
    // The renderer must already have its model at this point, or nothing is built.
    if (renderer != nullptr && renderer->Model != nullptr) Build(Object(), *renderer->Model, _from);
}

void SolidRoof::Build(SceneObject& building, const ShapeModel& model, float from) {
    constexpr float Thin = 0.25f;  // m: masts and signs
    const Shape* below = nullptr;
    MeshCollider* hull = nullptr;
    for (const Shape& shape : model.Shapes) {
        const Vector3 size = shape.Size;
        // The position is a shape's middle, so one that straddles the height counts by its middle.
        if (shape.Position.y < from || shape.Look == Surface::Glow || std::min({size.x, size.y, size.z}) < Thin)
            continue;
        if (shape.Form == Solid::Box && shape.Taper == Vector2{1, 1} && shape.Rotation == Quaternion{1, 0, 0, 0}) {
            auto* box = building.Add<BoxCollider>();
            box->SetCentre(shape.Position);
            box->SetSize(size);
            continue;
        }
        std::vector<Vector3> corners = CornersOf(shape);
        // The hull is set whenever below is, and boxes or skipped shapes change neither. Of a lid,
        // only the middle of its top joins the points of the hull so far.
        if (below != nullptr && IsLid(shape, *below)) {
            corners = {shape.Position + Vector3{0, size.y / 2, 0}};
            corners.insert(corners.end(), hull->Points().begin(), hull->Points().end());
        } else {
            hull = building.Add<MeshCollider>();
            hull->SetConvex(true);
        }
        hull->SetMesh(std::move(corners), {});
        below = &shape;
    }
}

}  // namespace game
