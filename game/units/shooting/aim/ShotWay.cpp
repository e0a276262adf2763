/*
 * Finds the first thing between two places that isn't the shooter, by casting one ray for up to 16
 * hits, nearest first, and skipping those whose transform is below his; an empty result means that
 * nothing else was found.
 */
#include "game/units/shooting/aim/ShotWay.h"

#include <array>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"

namespace game {

std::optional<RayHit> ShotWay::FirstHit(Vector3 from, Vector3 to, int hitLayers, const Transform& shooter) {
    std::array<RayHit, 16> hits;  // all of his own limbs may come first
    const int count = Physics::Raycast(from, to - from, Length(to - from), static_cast<std::uint32_t>(hitLayers), hits,
                                       Triggers::Ignore);
    for (int i = 0; i < count; ++i) {
        const RayHit& hit = hits[static_cast<std::size_t>(i)];
        if (!hit.Hit->GetTransform().IsBelow(shooter)) return hit;
    }
    return std::nullopt;
}

}  // namespace game
