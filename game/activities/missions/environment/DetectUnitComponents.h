#pragma once
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class SphereCollider;
}

namespace game {
using namespace engine;

class IUnit;

/// A call to a component, as an animation's events make them: "PlayEffect", "PlaySFX" with a sound's key.
struct ComponentCall {
    Ref<SceneObject> Target;  // all of its components hear it
    std::string Call, Text;

    DESCRIBED(ComponentCall)
};

// What an obstacle course does to those who touch it. Every touch counts anew, by the body as by each of its limbs.

class AbstractDetectUnitComponent : public Component {
public:
    Event<IUnit*>& OnUnitDetect() { return _onUnitDetect; }

protected:
    void OnStart() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnContactStarted(const Contact& contact) override;
    virtual void UnitDetected(IUnit& unit) = 0;
    void CallUnitDetectEvent(IUnit& unit);

private:
    std::vector<ComponentCall> playerDetectedEvent;  // for anybody
    Event<IUnit*> _onUnitDetect;

    DESCRIBED(AbstractDetectUnitComponent)
};

/// Tells which units run into its object, and does nothing to them.
class DetectUnitComponent : public AbstractDetectUnitComponent {
public:
    void SetColliderRadius(float radius);  // m; makes it a ball

protected:
    void UnitDetected(IUnit& unit) override { CallUnitDetectEvent(unit); }

private:
    SphereCollider* _sphereCollider = nullptr;

    DESCRIBED(DetectUnitComponent)
};

class DamageUnitComponent : public AbstractDetectUnitComponent {
protected:
    void UnitDetected(IUnit& unit) override;

private:
    float damage = 0;

    DESCRIBED(DamageUnitComponent)
};

class UnitKillComponent : public AbstractDetectUnitComponent {
protected:
    void UnitDetected(IUnit& unit) override;

    DESCRIBED(UnitKillComponent)
};

/// Knocks over whom it moves against.
class RagdollActivatorComponent : public AbstractDetectUnitComponent {
public:
    static constexpr float ImpulseScale = 100;
    Vector3 GetImpulse() const { return _currentImpulse * ImpulseScale; }

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void UnitDetected(IUnit& unit) override;

private:
    bool ignoreImpulse = false;  // also while it stands or recedes
    Vector3 _lastPosition{0};
    Vector3 _currentImpulse{0};  // m, its way in the last frame

    DESCRIBED(RagdollActivatorComponent)
};

/// Throws up whoever lands on it, once for each landing.
class TrampolineComponent : public AbstractDetectUnitComponent {
protected:
    void UnitDetected(IUnit& unit) override;
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;
    void OnUpdate() override;

private:
    Ref<IUnit> _player;         // while he is on it
    float verticalForce = 0;    // m/s
    float horizontalForce = 0;  // m/s, where the unit looks

    DESCRIBED(TrampolineComponent)
};

}  // namespace game
