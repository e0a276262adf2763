#include "game/world/tornado/Tornado.h"

#include <algorithm>
#include <array>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"
#include "game/common/random/RandomUtility.h"
#include "game/world/tornado/ITornadoGrabController.h"
#include "game/world/tornado/TornadoConfig.h"

namespace game {

DESCRIBE(Tornado, OrbitSettingsSet, triggerCollider, movementSettings, tornadoSettings, groundCheckLayers, disableDelay)

void Tornado::OnCreated() {
    _randomRotationAngle = RandomUtility::GetRandom(movementSettings.changeDirectionSpeedRange);
    if (RandomUtility::RandomBool()) _randomRotationAngle = -_randomRotationAngle;
}

void Tornado::Construct(ITornadoGrabControllerFactory* tornadoGrabControllerFactory) {
    _tornadoGrabControllerFactory = &AssertUtils::NotNull(tornadoGrabControllerFactory, "tornadoGrabControllerFactory");
    for (const TornadoOrbitSettings& settings : OrbitSettingsSet) {
        auto orbit = std::make_unique<TornadoOrbit>(settings, Position());
        for (const Owned<TornadoOrbitPoint>& point : orbit->Points()) {
            point->OnControlledObjectDestroy().Add({this, &Tornado::OnObjectLost});
        }
        if (!_orbits.empty()) _orbits.back()->SetNextOrbit(orbit.get());
        _orbits.push_back(std::move(orbit));
    }
}

void Tornado::SetConfig(const ITornadoConfig& config) {
    movementSettings.SetSpeedRange(config.MinMaxSpeed());
    tornadoSettings.TornadoForce = config.ThrowObjectForce();
    tornadoSettings.UnitDamagePerSecond = config.UnitDps();
    tornadoSettings.TornadoDamagePerSecond = config.DefaultDps();
    tornadoSettings.IsImpactPlayer = config.IsImpactPlayer();
    tornadoSettings.PlayerDamagePerSecond = config.PlayerDps();
    tornadoSettings.PlayerVehicleDamagePerSecond = config.PlayerVehicleDps();
    triggerCollider->SetRadius(config.GrabObjectRadius());
    tornadoSettings.OverrideGrabDuration = true;
    tornadoSettings.PlayerGrabDuration = config.PlayerGrabDuration();
    tornadoSettings.PlayerGrabImmuneDuration = config.PlayerGrabImmuneDuration();
}

void Tornado::SetPositionAndRotation(Vector3 position, Quaternion rotation) {
    GetTransform().SetPose(position, rotation);
}

// ---- movement

void Tornado::SetTarget(Transform* target) {
    _target = target;
    if (target != nullptr) _lastTargetPosition = target->Position();
}

Vector3 Tornado::ToTarget() const {
    const Vector3 way = _target->Position() - Position();
    return {way.x, 0, way.z};
}

void Tornado::OnUpdate() {
    const float deltaTime = Clock::Delta();
    if (deltaTime <= 0) return;
    const Vector3 direction = GetDirection();
    const Vector3 pull = GetGroundPull();
    GetTransform().SetPosition(Position() + pull * Gravity * deltaTime + direction * GetSpeed(deltaTime) * deltaTime);
    if (!_target) {
        GetTransform().SetRotation(AngleAxis(_randomRotationAngle * deltaTime, {0, 1, 0}) * GetTransform().Rotation());
    }
}

Vector3 Tornado::GetDirection() {
    if (!_target) {
        _lastDirection = GetTransform().Forward();
    } else if (const Vector3 way = ToTarget(); Length(way) > tornadoSettings.DistanceToStop) {
        _lastDirection = Normalized(way);
    }
    return _lastDirection;
}

float Tornado::GetSpeed(float deltaTime) {
    const Vector2 range = movementSettings.SpeedRange();
    if (!_target) {
        _currentSpeed = range.x;
        return movementSettings.overtakingSpeed + _currentSpeed;
    }
    const Vector3 position = _target->Position(), step = position - _lastTargetPosition;
    _lastTargetPosition = position;
    if (Length(ToTarget()) <= tornadoSettings.DistanceToStop) return _currentSpeed = range.x;
    const float targetSpeed = Length(Vector3{step.x, 0, step.z}) / deltaTime;
    _currentSpeed = Clamp(Lerp(_currentSpeed, targetSpeed, movementSettings.velocity * deltaTime), range.x, range.y);
    return movementSettings.overtakingSpeed + _currentSpeed;
}

Vector3 Tornado::GetGroundPull() const {
    constexpr float Deepest = 100;  // m
    std::array<RayHit, 1> hits;
    const Vector3 from = Position() + Vector3{0, GroundCheckDistance, 0};
    if (Physics::Raycast(from, {0, -1, 0}, Deepest, groundCheckLayers, hits, Triggers::Ignore) == 0) return Vector3{0};
    return {0, -Clamp(Position().y - hits[0].Point.y, -1.0f, 1.0f), 0};
}

// ---- held things

void Tornado::OnFixedUpdate() {
    if (!_active) return;
    for (const std::unique_ptr<TornadoOrbit>& orbit : _orbits) {
        orbit->Move(Position(), Clock::Delta());
        for (const Owned<TornadoOrbitPoint>& point : orbit->Points()) point->Simulate(Clock::Delta());
    }
}

void Tornado::OnTriggerEntered(Collider&, Collider& other) {
    if (!_active || HeldCount() >= tornadoSettings.MaxTornadoObjectCount) return;
    TornadoOrbitPoint* free = nullptr;
    for (std::size_t i = 0; i < _orbits.size() && free == nullptr; ++i) free = _orbits[i]->FreePoint();
    if (free == nullptr) return;
    int id = 0;
    const std::shared_ptr<ITornadoGrabController> controller =
        _tornadoGrabControllerFactory->TryCreate(_objectsInTornado, tornadoSettings, other, id);
    if (controller == nullptr) return;
    controller->Init(free->Position());
    free->Take(controller, id);
    _objectsInTornado.insert(id);
    _onAddedController(controller.get());
}

void Tornado::OnObjectLost(TornadoOrbitPoint* point) { _objectsInTornado.erase(point->TornadoControllerId()); }

// ---- the end

void Tornado::SetDestroyDelay(float delay) {
    if (!_active) return;
    _destroyRoutine.Stop();
    _destroyRoutine = DestroyAfter(delay);
    _destroyRoutine.Start(*this);
}

Routine Tornado::DestroyAfter(float delay) {
    co_await Seconds{delay};
    _active = false;
    co_await Seconds{disableDelay};
    Object().Destroy();
}

void Tornado::OnDestroyed() {
    for (const std::unique_ptr<TornadoOrbit>& orbit : _orbits) {
        for (const Owned<TornadoOrbitPoint>& point : orbit->Points()) {
            if (point->TornadoGrabController() != nullptr) point->Throw();
        }
    }
    _onDestroyTornado(this);
}

}  // namespace game
