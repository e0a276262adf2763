#include "game/world/navigation/NavigationOrb.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"
#include "game/common/NavMeshUtility.h"

namespace game {

DESCRIBE(NavigationOrb, maxSpeed, maxAngularSpeed, stopDistance, routeWidth, offsetSinFrequency, offsetSinAmplitude,
         _orbParticleSystem, _orbGlowRenderer, _orbTrailRenderer, _trailRenderer)

void NavigationOrb::OnCreated() { ClearTrails(); }

void NavigationOrb::Warp(Vector3 position) {
    _start = position;
    GetTransform().SetPosition(position);
}
void NavigationOrb::ClearTrails() {
    SetGlowVisible(false);
    if (_orbParticleSystem) _orbParticleSystem->Clear();
    for (const Ref<TrailRenderer>& trail : {_orbTrailRenderer, _trailRenderer}) {
        if (trail) trail->Clear();
    }
}
void NavigationOrb::SetGlowVisible(bool isVisible) {
    _isGlowing = isVisible;
    if (_orbGlowRenderer) _orbGlowRenderer->SetEnabled(isVisible);
    if (_orbParticleSystem) isVisible ? _orbParticleSystem->Play() : _orbParticleSystem->Stop();
    for (const Ref<TrailRenderer>& trail : {_orbTrailRenderer, _trailRenderer}) {
        if (trail) trail->IsEmitting = isVisible;
    }
}

Task<std::vector<Vector3>> NavigationOrb::CalculatePathAsync(Vector3 hitPosition, CancellationToken token) {
    std::vector<Vector3> corners;
    const NavigationFilter filter = NavMeshUtility::NavigationQueryFilter();
    if (token.IsCancelled() || Navigation::FindPath(_start, hitPosition, filter, corners) == PathState::Invalid) {
        co_return std::vector<Vector3>{};
    }
    co_return NavMeshUtility::GetSimplifiedPath(corners, filter);
}

void NavigationOrb::SetPath(std::optional<std::vector<Vector3>> points) {
    _currentPathPointIndex = 0;
    _isRunning = points && points->size() > 1;  // it doesn't glow where no path begins
    _currentPath = std::move(points);
    _currentVelocity = Vector3{0};
    SetGlowVisible(false);
}

void NavigationOrb::OnUpdate() {
    if (!_isRunning) return;
    Move(Seek(GetTargetPathPoint()));
    // It starts where the player stands, and would shine through his back.
    constexpr float Ahead = 2;  // m
    if (!_isGlowing && SquaredLength(GetTransform().Position() - _start) > Ahead * Ahead) SetGlowVisible(true);
    if (SquaredLength(GetTransform().Position() - _currentPath->back()) < stopDistance * stopDistance) {
        _isRunning = false;
    }
}
Vector3 NavigationOrb::GetTargetPathPoint() {
    const std::vector<Vector3>& path = *_currentPath;
    if (_currentPathPointIndex < path.size() - 1 &&
        SquaredLength(GetTransform().Position() - path[_currentPathPointIndex]) < routeWidth * routeWidth) {
        ++_currentPathPointIndex;
    }
    return path[_currentPathPointIndex];
}
Vector3 NavigationOrb::Seek(Vector3 target) const {
    return Normalized(target - GetTransform().Position()) * maxSpeed - _currentVelocity;
}
void NavigationOrb::Move(Vector3 steering) {
    constexpr float Stretch = 1;  // m/s per frame
    const Vector3 velocity = RotateTowards(_currentVelocity, _currentVelocity + steering,
                                           maxAngularSpeed * DegreesPerRadian * Clock::Delta(), Stretch);
    _currentVelocity = ClampLength(velocity, maxSpeed);
    const Vector3 step = ClampLength(_currentVelocity + GetVelocityOffset(), maxSpeed);
    GetTransform().SetPosition(GetTransform().Position() + step * Clock::Delta());
}
Vector3 NavigationOrb::GetVelocityOffset() const {
    const Vector2 way = Normalized(OnGround(_currentVelocity));
    const float sway = offsetSinAmplitude * std::sin(Clock::Time() * offsetSinFrequency);
    return {way.y * sway, 0, -way.x * sway};
}

}  // namespace game
