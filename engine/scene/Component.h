#pragma once
#include <string_view>

#include "engine/base/Lifetime.h"
#include "engine/loop/Routine.h"

namespace engine {

class CharacterController;
class Collider;
class IObjectResolver;
class Joint;
class SceneObject;
class Transform;
struct Contact;

/// A component lists plain interfaces: class Unit : public Component, public IUnit. It is not final.
/// Its services come through one public method void Construct(IFoo* foo, …), before OnCreated. One whose factory calls
/// Construct itself (a unit, its inputs, detectors, animator) says static constexpr bool Injected = false;
class Component : public Lifetime {
public:
    virtual ~Component();
    SceneObject& Object() const;
    Transform& GetTransform() const;
    bool IsEnabled() const;
    void SetEnabled(bool enabled);
    Routine StartRoutine(Routine routine);  // ends when the component is disabled or destroyed
    void StopRoutines();
    void Inject(IObjectResolver& resolver);  // its class's Construct, alone; see engine/container/Injection.h

protected:
    friend class PhysicsWorld;   // tells what touched
    virtual void OnCreated() {}  // once, when first active in the hierarchy
    virtual void OnEnabled() {}
    virtual void OnStart() {}  // once, before the first update
    virtual void OnUpdate() {}
    virtual void OnFixedUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}
    // from physics, after the step; on the collider's object and on the one that holds its body
    virtual void OnContactStarted(const Contact&) {}
    virtual void OnContactStays(const Contact&) {}
    virtual void OnTriggerEntered(Collider& /*own*/, Collider& /*other*/) {}
    virtual void OnTriggerLeft(Collider& /*own*/, Collider& /*other*/) {}
    virtual void OnControllerHit(CharacterController& /*by*/) {}
    virtual void OnJointBroken(Joint&) {}
    // from a clip's event
    virtual void OnAnimationEvent(std::string_view /*name*/, std::string_view /*text*/) {}
};

}  // namespace engine
