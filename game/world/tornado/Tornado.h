#pragma once
#include <cstdint>
#include <memory>
#include <set>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/world/tornado/ITornado.h"
#include "game/world/tornado/TornadoOrbit.h"

namespace engine {
class CapsuleCollider;
}

namespace game {

class ITornadoGrabControllerFactory;

/// Wanders over the ground or chases a target. Things that enter its trigger circle on its orbits, moving from one to
/// the next, and are thrown from the last.
class Tornado : public Component, public ITornado {
public:
    void Construct(ITornadoGrabControllerFactory* tornadoGrabControllerFactory);

    Event<ITornadoGrabController*>& OnAddedController() override { return _onAddedController; }
    Event<ITornado*>& OnDestroyTornado() override { return _onDestroyTornado; }
    SceneObject* GameObject() const override { return IsEnded() ? nullptr : &Object(); }
    Vector3 Position() const override { return GetTransform().Position(); }
    void SetDestroyDelay(float delay) override;
    void SetPositionAndRotation(Vector3 position, Quaternion rotation) override;
    void SetTarget(Transform* target) override;
    void SetConfig(const ITornadoConfig& config) override;
    int HeldCount() const { return static_cast<int>(_objectsInTornado.size()); }

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnFixedUpdate() override;
    void OnDestroyed() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;

private:
    static constexpr float GroundCheckDistance = 2;  // m above its foot, where the search for ground starts
    static constexpr float Gravity = 10;             // 1/s

    Routine DestroyAfter(float delay);
    void OnObjectLost(TornadoOrbitPoint* point);
    Vector3 GetDirection();
    float GetSpeed(float deltaTime);
    Vector3 GetGroundPull() const;
    Vector3 ToTarget() const;  // horizontal

    std::vector<TornadoOrbitSettings> OrbitSettingsSet;  // the first is the one that things reach first
    CapsuleCollider* triggerCollider = nullptr;
    TornadoMovementSettings movementSettings;
    TornadoSettings tornadoSettings;
    std::uint32_t groundCheckLayers = 0;
    float disableDelay = 0;  // s between its last catch and its disappearance

    ITornadoGrabControllerFactory* _tornadoGrabControllerFactory = nullptr;
    std::set<int> _objectsInTornado;
    std::vector<std::unique_ptr<TornadoOrbit>> _orbits;
    bool _active = true;
    Routine _destroyRoutine;
    Ref<Transform> _target;
    Vector3 _lastDirection{0}, _lastTargetPosition{0};
    float _currentSpeed = 0;         // m/s
    float _randomRotationAngle = 0;  // degrees per second
    Event<ITornadoGrabController*> _onAddedController;
    Event<ITornado*> _onDestroyTornado;

    DESCRIBED(Tornado)
};

}  // namespace game
