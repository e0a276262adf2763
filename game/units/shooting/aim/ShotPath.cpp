/*
 * Tells what a shot from one place to another would meet before its target. FirstHit casts a ray
 * and looks past the shooter's own colliders. IsBlocked casts several, from above the shooter's
 * feet and from the muzzle, and weighs what they meet by its layer, distance and mass. It needs a
 * shooter with a body, a state and a weapon controller, and answers false if there is no weapon or
 * muzzle to shoot from.
 */
#include "game/units/shooting/aim/ShotPath.h"

#include <algorithm>
#include <array>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {

std::optional<RayHit> ShotPath::FirstHit(Vector3 from, Vector3 to, int hitLayers, const Transform& shooter) {
    std::array<RayHit, 16> hits;  // his own limbs may all come first
    const int count = Physics::Raycast(from, to - from, Length(to - from), static_cast<std::uint32_t>(hitLayers), hits,
                                       Triggers::Ignore);
    for (int i = 0; i < count; ++i) {
        const RayHit& hit = hits[static_cast<std::size_t>(i)];
        // Returning at the first foreign hit gives the nearest thing only because the hits are
        // ordered by distance.
        if (!hit.Hit->GetTransform().IsBelow(shooter)) return hit;
    }
    return std::nullopt;
}

bool ShotPath::IsBlocked(const IUnit& shooter, const IUnit& target, Vector3 point) {
    constexpr float Near = 4;     // m: breakable things farther away don't stay in the way for long
    constexpr float Heavy = 200;  // kg: lamp posts do
    constexpr float Anywhere = std::numeric_limits<float>::max();
    constexpr std::uint32_t Solid = MaskOf(Layer::Car, Layer::Environment), Breaks = MaskOf(Layer::Destroyable);
    if (shooter.State()->InVehicle()) return false;  // shots pass through the windows
    const TestWeapon* weapon = shooter.WeaponController()->CurrentActiveWeapon();
    if (weapon == nullptr || !weapon->projectileEmitter) return false;
    const auto first = [](Vector3 from, Vector3 to, float farthest, std::uint32_t layers) -> std::optional<RayHit> {
        RayHit hit;
        // With a target 10 m away and a limit of 4, only the first 4 m are tested.
        const float length = std::min(Length(to - from), farthest);
        // Two equal points give a ray without direction, so nothing can be between them.
        if (length <= 0 || Physics::Raycast(from, to - from, length, layers, {&hit, 1}, Triggers::Ignore) == 0)
            return {};
        return hit;
    };
    const Vector3 feet = shooter.Body()->Position(), muzzle = weapon->projectileEmitter->Position();
    // Straight above the feet at the height of the muzzle. The ray from here to the muzzle finds a
    // wall that the barrel already sticks through, which a ray from the muzzle would miss.
    const Vector3 shoulder{feet.x, muzzle.y, feet.z};
    if (target.State()->InVehicle()) {  // his windows, too, but not those of another car
        const Transform& his = target.State()->CurrentVehicle()->Rigidbody()->GetTransform();
        const std::optional<RayHit> car = first(shoulder, point, Anywhere, MaskOf(Layer::Car));
        return car && !car->Hit->GetTransform().IsBelow(his);
    }
    if (first(shoulder, muzzle, Near, Solid | Breaks) || first(muzzle, point, Near, Solid | Breaks)) return true;
    if (first(muzzle, point, Anywhere, Solid)) return true;
    // Beyond 4 m only the nearest breakable thing is weighed: at 10 m, one of 30 kg doesn't block
    // and one of 200 kg does. A thing without a rigid body has no mass to compare and doesn't
    // block either.
    const std::optional<RayHit> thing = first(muzzle, point, Anywhere, Breaks);
    return thing && thing->Body != nullptr && thing->Body->Mass() >= Heavy;
}

}  // namespace game
