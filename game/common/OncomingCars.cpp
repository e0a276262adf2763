#include "game/common/OncomingCars.h"

#include <algorithm>
#include <array>
#include <span>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "game/common/NavMeshUtility.h"

namespace game {
namespace {

constexpr float LookAhead = 1.4f;  // s

bool Hits(const Collider& car, Vector3 velocity, Vector3 place) {
    constexpr float Interval = 0.1f, Room = 1.1f;  // s, m
    for (float time = 0; time < LookAhead; time += Interval) {
        const Vector3 seen = place - velocity * time;  // from the car
        if (Length(Flat(car.ClosestPoint(seen) - seen)) < Room) return true;
    }
    return false;
}

/// To the nearer side, unless a wall is there.
Vector3 Aside(const Collider& car, Vector3 velocity, Vector3 place) {
    constexpr float Room = 3;  // m
    Vector3 aside = Normalized(Cross({0, 1, 0}, velocity));
    if (Dot(aside, place - car.WorldBounds().Centre()) < 0) aside = -aside;
    const bool isBlocked =
        Navigation::IsBlocked(place, place + aside * Room, NavMeshUtility::WalkableAndRoadQueryFilter());
    return isBlocked ? -aside : aside;
}

constexpr float Sight = 25;  // m

/// Whether its middle won't come near the place, which holds for most of a street and needs no search for colliders.
bool Misses(const RigidBody& car, Vector3 place) {
    constexpr float Longest = 12;  // m from the middle of any vehicle to somebody whom it touches
    const Vector3 way = Flat(place - car.Position()), velocity = Flat(car.Velocity());
    const float seconds = Clamp(Dot(way, velocity) / std::max(Dot(velocity, velocity), 0.01f), 0.0f, LookAhead);
    return Length(way - velocity * seconds) > Longest;
}

std::optional<Vector3> Find(Vector3 place, const RigidBody* only) {
    constexpr float Creeping = 0.3f;  // m/s
    std::array<Collider*, 64> found;
    const int count = Physics::OverlapSphere(place, Sight, MaskOf(Layer::Car), found, Triggers::Ignore);
    for (const Collider* car : std::span(found).first(static_cast<std::size_t>(count))) {
        const RigidBody* body = car->Body();
        if (body == nullptr || (only != nullptr && body != only)) continue;
        const Vector3 velocity = Flat(body->Velocity());
        if (Length(velocity) > Creeping && Hits(*car, velocity, place)) return Aside(*car, velocity, place);
    }
    return std::nullopt;
}

}  // namespace

std::optional<Vector3> OncomingCars::WayOut(Vector3 place) { return Find(place, nullptr); }
std::optional<Vector3> OncomingCars::WayOut(Vector3 place, const RigidBody& car) {
    return Distance(car.Position(), place) < Sight && !Misses(car, place) ? Find(place, &car) : std::nullopt;
}

}  // namespace game
