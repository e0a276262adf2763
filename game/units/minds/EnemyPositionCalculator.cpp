#include "game/units/minds/EnemyPositionCalculator.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"
#include "game/units/minds/IUnitAreaRepository.h"

namespace game {
namespace {

constexpr float UnitRadius = 0.34f;     // m
constexpr Vector3 UnitHeight{0, 1, 0};  // where lines of fire are checked
constexpr float Tiny = 0.00001f;        // m
constexpr std::array AngleSteps{0, 18, 342, 36, 324, 72, 288, 108, 252, 144, 216, 180};  // degrees

Vector3 FlatDirection(Vector3 way) {
    way.y = 0;
    const float length = glm::length(way);
    return length > Tiny ? way / length : Vector3{0};
}
Vector3 Turned(Vector3 direction, int degrees) {
    const float angle = glm::radians(static_cast<float>(degrees)), cosine = std::cos(angle), sine = std::sin(angle);
    return {direction.x * cosine + direction.z * sine, 0, direction.z * cosine - direction.x * sine};
}
bool IsUnder(const Collider& collider, const Transform* root) {
    for (const Transform* at = &collider.GetTransform(); at != nullptr; at = at->Parent()) {
        if (at == root) return true;
    }
    return false;
}
/// The nearest obstacle that isn't part of `except`.
const RayHit* FirstObstacle(std::span<const RayHit> hits, const Transform* except) {
    const auto found =
        std::find_if(hits.begin(), hits.end(), [except](const RayHit& hit) { return !IsUnder(*hit.Hit, except); });
    return found == hits.end() ? nullptr : &*found;
}

}  // namespace

std::optional<Vector3> EnemyPositionCalculator::TryGetClosestUncoveredShootPosition(int memoryHash, Vector3 shootTarget,
                                                                                    Vector3 currentPosition,
                                                                                    Vector2 shootRange,
                                                                                    const Transform* enemy) const {
    const Vector3 target = shootTarget + UnitHeight, own = currentPosition + UnitHeight;
    const Vector3 base = FlatDirection(own - target);
    const auto [rangeMin, rangeMax] = std::minmax(shootRange.x, shootRange.y);
    for (const int degrees : AngleSteps) {
        const Vector3 direction = Turned(base, degrees);
        std::array<RayHit, 3> hits;
        const int count = Physics::Raycast(target, direction, rangeMax, _environmentLayers, hits, Triggers::Ignore);
        const RayHit* obstacle = FirstObstacle({hits.data(), static_cast<std::size_t>(count)}, enemy);
        if (obstacle != nullptr && obstacle->Distance <= rangeMin) continue;
        const float from = shootRange.x, to = obstacle == nullptr ? shootRange.y : obstacle->Distance;
        const float along = std::clamp(glm::dot(own - target, direction), std::min(from, to), std::max(from, to));
        const Vector3 candidate = target + direction * along - UnitHeight;
        if (_unitAreaRepository->CanReservePosition(candidate, memoryHash)) return candidate;
    }
    return std::nullopt;
}

bool EnemyPositionCalculator::IsCurrentPositionUncovered(int memoryHash, Vector3 shootTarget, Vector3 currentPosition,
                                                         Vector2 shootRange, const Transform* parent) const {
    const Vector3 target = shootTarget + UnitHeight, own = currentPosition + UnitHeight;
    const float distance = glm::distance(own, target) - 2 * UnitRadius;
    if (distance > std::max(shootRange.x, shootRange.y)) return false;
    std::array<RayHit, 3> hits;
    const int count =
        Physics::Raycast(own, FlatDirection(target - own), distance, _environmentLayers, hits, Triggers::Ignore);
    return FirstObstacle({hits.data(), static_cast<std::size_t>(count)}, parent) == nullptr &&
           _unitAreaRepository->CanReservePosition(own, memoryHash);
}

}  // namespace game
