#include "game/units/shelters/ShelterBaking.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "game/units/shelters/ShelterConfigurations.h"

namespace game {
namespace {

float HeightOf(const Surface& surface) { return surface.LeftTop.y - surface.LeftBottom.y; }

}  // namespace

std::array<Surface, 4> ShelterBaking::SidesOf(Vector3 position, Quaternion rotation, Vector3 size) {
    const Vector3 up{0, size.y, 0};
    const auto side = [&](Vector3 normal) {
        const Vector3 right{-normal.z, 0, normal.x};  // as seen from in front of it
        const Vector3 middle = normal * size * 0.5f, half = right * size * 0.5f;
        const Vector3 leftBottom = position + rotation * (middle - half),
                      rightBottom = position + rotation * (middle + half);
        return Surface(leftBottom, rightBottom, leftBottom + up, rightBottom + up, rotation * normal);
    };
    return {side({0, 0, 1}), side({1, 0, 0}), side({0, 0, -1}), side({-1, 0, 0})};
}

std::vector<ShelterSurfaceTemplate> ShelterBaking::ConvertToTemplate(const Surface& surface,
                                                                     const ShelterConfigurations& configurations) {
    const Vector3 width = surface.RightTop - surface.LeftTop;
    const float length = Length(width);
    if (HeightOf(surface) <= configurations.minimalHeight || length <= 2 * configurations.radius) return {};
    const int count =
        length < configurations.maxLength ? 1 : static_cast<int>(std::ceil(length / configurations.maxLength));
    const Vector3 step = width / static_cast<float>(count);
    std::vector<ShelterSurfaceTemplate> pieces;
    for (int i = 0; i < count; ++i) {
        const Vector3 from = step * static_cast<float>(i), to = from + step;
        pieces.push_back({Surface(surface.LeftBottom + from, surface.LeftBottom + to, surface.LeftTop + from,
                                  surface.LeftTop + to, surface.Normal),
                          i == 0, i == count - 1});
    }
    return pieces;
}

BakedShelter ShelterBaking::Bake(const ShelterSurfaceTemplate& surface, const ShelterConfigurations& configurations) {
    // Seen by someone hiding: the surface is 1.5 radii ahead, and x points to the right.
    const float radius = configurations.radius, away = 1.5f * radius;
    const float half = Length(surface.Surface.RightBottom - surface.Surface.LeftBottom) / 2 - away;
    BakedShelter baked;
    baked.Position = (surface.Surface.LeftBottom + surface.Surface.RightBottom) * 0.5f;
    baked.HideDirection = -surface.Surface.Normal;
    baked.nodeRadius = radius;
    baked.height = HeightOf(surface.Surface);
    baked.hideNodes.resize(std::abs(half) <= radius ? 1 : 2);
    ShelterHideNode &left = baked.hideNodes.front(), &right = baked.hideNodes.back();
    left.position = {-half, 0, -away};
    right.position = {half, 0, -away};
    if (surface.HasLeftShoot) left.ShootPoints.push_back({-half - 2 * radius, 0, -away});
    if (surface.HasRightShoot) right.ShootPoints.push_back({half + 2 * radius, 0, -away});
    if (baked.hideNodes.size() == 1) left.position.x = 0;
    return baked;
}

}  // namespace game
