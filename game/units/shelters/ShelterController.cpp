#include "game/units/shelters/ShelterController.h"

#include <algorithm>
#include <array>
#include <limits>
#include <span>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/shelters/ShelterConfigurations.h"

namespace game {

DESCRIBE(ShelterController, isDynamic, nodeRadius, height, hideNodes)

namespace {

constexpr Vector3 ShotHeight{0, 1.2f, 0};
constexpr float LowCoverHeight = 1.2f;  // m; people shoot over lower cover without stepping out
constexpr Vector3 Up{0, 1, 0};

/// Breakable things can be shot through, unless they are closer to the shooter than to the target.
bool IsObstacleDestroyable(std::span<const RayHit> hits, float length) {
    return std::all_of(hits.begin(), hits.end(), [&](const RayHit& hit) {
        return hit.Distance / length >= 0.5f && hit.Hit->Object().Get<DestroyableProps>();
    });
}

}  // namespace

int ShelterController::Id() {
    static int s_lastId = 0;
    if (_id == 0) _id = ++s_lastId;
    return _id;
}

void ShelterController::OnEnabled() {
    _hideDirection = GetTransform().Forward();
    _position = GetTransform().Position();
    ShelterHideNode::Settle(hideNodes, GetTransform(), isDynamic);
}
void ShelterController::OnDisabled() { _occupationRepository.Reset(); }

Vector3 ShelterController::HideDirection() const { return isDynamic ? GetTransform().Forward() : _hideDirection; }
Vector3 ShelterController::Position() const { return isDynamic ? GetTransform().Position() : _position; }

ObstacleState ShelterController::GetObstacleState(Vector3 target, Vector3 shootPosition) const {
    const Vector3 origin = shootPosition + ShotHeight, way = target + ShotHeight - origin;
    const float length = Length(way);
    std::array<RayHit, 2> hits;
    const int count =
        Physics::Raycast(origin, way, length, _configurations->EnvironmentLayers(), hits, Triggers::Ignore);
    if (count == 0) return {false, false};
    return {true, IsObstacleDestroyable(std::span(hits).first(static_cast<std::size_t>(count)), length)};
}

ObstacleState ShelterController::GetObstacleStateForTarget(Vector3 target) {
    ObstacleState result{true, false};
    if (!_state.IsActive()) return result;
    for (ShelterHideNode& node : hideNodes) {
        for (Vector3 shootPosition : node.ShootPositions()) {
            const ObstacleState obstacles = GetObstacleState(target, shootPosition);
            if (!obstacles.HasObstacle) return obstacles;
            if (obstacles.CanShoot) result = obstacles;
        }
    }
    return result;
}

ShelterShootState ShelterController::UpdateShootState(Vector3 shootTarget, Vector3 unitPosition) {
    ShelterShootState result;
    if (!_state.IsActive()) return result;
    result.BestShootPosition = Position();
    if (height <= LowCoverHeight) {
        result.BestShootPosition = unitPosition;
        const ObstacleState over = GetObstacleState(shootTarget, unitPosition);
        if (over.CanShoot) {
            result.CanShootToTarget = true;
            result.CanShootToTargetObstacle = over.IsObstacleDestroyable;
            return result;
        }
    }
    float bestClear = std::numeric_limits<float>::max(), bestObstacle = bestClear;
    for (ShelterHideNode& node : hideNodes) {
        for (Vector3 point : node.ShootPositions()) {
            point.y = unitPosition.y;
            const ObstacleState obstacles = GetObstacleState(shootTarget, point);
            const Vector3 candidate = point + nodeRadius * Normalized(point - node.Position());
            const float distance = SquaredLength(candidate - unitPosition);
            if (!obstacles.HasObstacle && distance < bestClear) {
                result = {true, false, candidate};
                bestClear = distance;
            } else if (obstacles.IsObstacleDestroyable && !result.CanShootToTarget && distance < bestObstacle) {
                result = {false, true, candidate};
                bestObstacle = distance;
            }
        }
    }
    return result;
}

Vector3 ShelterController::GetClosestHidePosition(Vector3 currentPosition) {
    // At either end he hides towards the middle; behind a short shelter, on the far side from where he comes.
    const Vector3 forward = HideDirection(), right = Cross(Up, forward);
    Vector3 best{0};
    float bestDistance = std::numeric_limits<float>::max();
    for (const ShelterHideNode& node : hideNodes) {
        const Vector3 position = node.Position();
        const bool isLeft =
            hideNodes.size() > 1 ? Dot(right, Position() - position) < 0 : Dot(right, currentPosition - position) > 0;
        const Vector3 candidate = position + right * (isLeft ? -nodeRadius : nodeRadius);
        const float distance = SquaredLength(candidate - currentPosition);
        if (distance < bestDistance) {
            best = candidate;
            bestDistance = distance;
        }
    }
    return best;
}

}  // namespace game
