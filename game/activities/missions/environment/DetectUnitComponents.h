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

/// A call to a component, like those in animation events: "PlayEffect", or "PlaySFX" with a sound's key.
struct ComponentCall {
    Ref<SceneObject> Target;  // all of its components receive it
    std::string Call, Text;

    DESCRIBED(ComponentCall)
};

// What parts of an obstacle course do to anyone touching them. Every touch counts, whether by the body or by one of its
// limbs.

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
    std::vector<ComponentCall> playerDetectedEvent;  // for any unit
    Event<IUnit*> _onUnitDetect;

    DESCRIBED(AbstractDetectUnitComponent)
};

/// Reports units that run into its object, without affecting them.
class DetectUnitComponent : public AbstractDetectUnitComponent {
public:
    void SetColliderRadius(float radius);  // m; turns it into a sphere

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

/// Knocks over anyone it moves into.
class RagdollActivatorComponent : public AbstractDetectUnitComponent {
public:
    static constexpr float ImpulseScale = 100;
    Vector3 GetImpulse() const { return _currentImpulse * ImpulseScale; }

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void UnitDetected(IUnit& unit) override;

private:
    bool ignoreImpulse = false;  // even while it is still or moving away
    Vector3 _lastPosition{0};
    Vector3 _currentImpulse{0};  // m, its movement in the last frame

    DESCRIBED(RagdollActivatorComponent)
};

/// Throws up anyone who lands on it, once per landing.
class TrampolineComponent : public AbstractDetectUnitComponent {
protected:
    void UnitDetected(IUnit& unit) override;
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;
    void OnUpdate() override;

private:
    Ref<IUnit> _player;         // while he is on it
    float verticalForce = 0;    // m/s
    float horizontalForce = 0;  // m/s, in the direction the unit is facing

    DESCRIBED(TrampolineComponent)
};

}  // namespace game
