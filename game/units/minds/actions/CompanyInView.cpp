#include "game/units/minds/actions/CompanyInView.h"

#include <array>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "game/common/NavMeshUtility.h"
#include "game/units/minds/NpcNavmeshUtility.h"

namespace game {
namespace {

/// Directions on the ground, as the camera sees them.
struct View {
    View(Vector3 eye, Vector3 player) : Ahead(Normalized(Flat(player - eye))), Right{Ahead.z, 0, -Ahead.x} {}
    Vector3 Ahead, Right;
};

bool IsFree(Vector3 player, Vector3 wanted, Vector3& place) {
    constexpr float Near = 0.35f;  // m
    constexpr Vector3 Knee{0, 0.6f, 0};
    if (!Navigation::Nearest(wanted, Near, NavMeshUtility::WalkableAndRoadQueryFilter(), place)) return false;
    std::array<RayHit, 1> between;
    const Vector3 way = place - player;
    return Physics::Raycast(player + Knee, way, Length(way), MaskOf(Layer::Environment, Layer::Car, Layer::Destroyable),
                            between, Triggers::Ignore) == 0;
}

}  // namespace

bool CompanyInView::IsWellPlaced(Vector3 eye, Vector3 player, Vector3 companion) {
    constexpr float Beside = 1.1f, Behind = 0.8f;  // m
    constexpr float Edge = 0.65f;                  // the tangent of the angle at which the picture ends, and a bit less
    const View view(eye, player);
    const float aside = std::abs(Dot(companion - player, view.Right));
    const float depth = Dot(companion - eye, view.Ahead), distance = Dot(player - eye, view.Ahead);
    return aside >= Beside && depth >= distance - Behind && aside <= depth * Edge;
}

std::optional<Vector3> CompanyInView::FindPlace(Vector3 eye, Vector3 player, Vector3 companion) {
    // m to the side and ahead; in a narrow place farther ahead.
    constexpr std::array<Vector2, 3> Places{{{1.7f, 0.3f}, {1.5f, 1.4f}, {1.3f, 2.6f}}};
    const View view(eye, player);
    const float own = Dot(companion - player, view.Right) < 0 ? -1.0f : 1.0f;
    const bool isInStreet = NpcNavmeshUtility::IsOnRoadway(player);
    for (const Vector2 at : Places) {
        for (const float side : {own, -own}) {
            Vector3 place{0};
            const Vector3 wanted = player + view.Right * (at.x * side) + view.Ahead * at.y;
            if (!IsFree(player, wanted, place) || !IsWellPlaced(eye, player, place)) continue;
            if (isInStreet || !NpcNavmeshUtility::IsOnRoadway(place)) return place;
        }
    }
    return std::nullopt;
}

Vector3 CompanyInView::WayPast(Vector3 eye, Vector3 player, Vector3 companion) {
    constexpr float Aside = 1.9f;  // m
    const View view(eye, player);
    const float side = Dot(companion - player, view.Right) < 0 ? -Aside : Aside;
    Vector3 place{0};
    return IsFree(player, player + view.Right * side, place) ? place : player;
}

}  // namespace game
