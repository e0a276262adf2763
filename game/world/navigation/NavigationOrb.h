#pragma once
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
class Renderer;
class TrailRenderer;
}  // namespace engine

namespace game {
using namespace engine;

class INavigationOrb {
public:
    virtual ~INavigationOrb() = default;
    virtual const std::optional<std::vector<Vector3>>& CurrentPath() const = 0;
    virtual void Warp(Vector3 position) = 0;  // the next route starts there
    virtual void ClearTrails() = 0;
    virtual Task<std::vector<Vector3>> CalculatePathAsync(Vector3 hitPosition, CancellationToken token) = 0;
    virtual void SetPath(std::optional<std::vector<Vector3>> points) = 0;
    virtual void StopPath() = 0;
};

/// A light that flies ahead over walkable ground.
class NavigationOrb : public Component, public INavigationOrb {
public:
    const std::optional<std::vector<Vector3>>& CurrentPath() const override { return _currentPath; }
    void Warp(Vector3 position) override;
    void ClearTrails() override;
    Task<std::vector<Vector3>> CalculatePathAsync(Vector3 hitPosition, CancellationToken token) override;
    void SetPath(std::optional<std::vector<Vector3>> points) override;
    void StopPath() override { SetPath({}); }

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    Vector3 GetTargetPathPoint();
    Vector3 Seek(Vector3 target) const;
    void Move(Vector3 steering);
    Vector3 GetVelocityOffset() const;
    void SetGlowVisible(bool isVisible);

    float maxSpeed = 0;         // m/s
    float maxAngularSpeed = 0;  // radians per second
    float stopDistance = 0;     // m
    float routeWidth = 0;       // m
    float offsetSinFrequency = 0;
    float offsetSinAmplitude = 0;
    Ref<ParticleSystem> _orbParticleSystem;
    Ref<Renderer> _orbGlowRenderer;
    Ref<TrailRenderer> _orbTrailRenderer, _trailRenderer;

    Vector3 _start{0};
    std::optional<std::vector<Vector3>> _currentPath;
    std::size_t _currentPathPointIndex = 0;
    Vector3 _currentVelocity{0};
    bool _isRunning = false, _isGlowing = false;

    DESCRIBED(NavigationOrb)
};

}  // namespace game
