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

/// A call to components, like those of animation events: "PlayEffect", or "PlaySFX" with a sound's key.
struct ComponentCall {
    Ref<SceneObject> Target;  // all of its components receive the call
    std::string Call, Text;

    DESCRIBED(ComponentCall)
};

// Effects of an obstacle course on units that touch it. Each touch counts separately, by the body and by each limb.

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
    std::vector<ComponentCall> playerDetectedEvent;  // called for every unit
    Event<IUnit*> _onUnitDetect;

    DESCRIBED(AbstractDetectUnitComponent)
};

/// Reports which units run into its object, and does nothing else.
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

/// Knocks over units that it runs into.
class RagdollActivatorComponent : public AbstractDetectUnitComponent {
public:
    static constexpr float ImpulseScale = 100;
    Vector3 GetImpulse() const { return _currentImpulse * ImpulseScale; }

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void UnitDetected(IUnit& unit) override;

private:
    bool ignoreImpulse = false;  // knocks them over even while it doesn't move towards them
    Vector3 _lastPosition{0};
    Vector3 _currentImpulse{0};  // m, its movement in the last frame

    DESCRIBED(RagdollActivatorComponent)
};

/// Throws a unit that lands on it into the air, once for each landing.
class TrampolineComponent : public AbstractDetectUnitComponent {
protected:
    void UnitDetected(IUnit& unit) override;
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;
    void OnUpdate() override;

private:
    Ref<IUnit> _player;         // while he is on it
    float verticalForce = 0;    // m/s
    float horizontalForce = 0;  // m/s, in the unit's direction

    DESCRIBED(TrampolineComponent)
};

}  // namespace game
