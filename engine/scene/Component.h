#pragma once
#include <array>
#include <memory>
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
struct ComponentClass;
struct Contact;

/// A component lists plain interfaces: class Unit : public Component, public IUnit. It is not final, and made by
/// SceneObject::Add or from a template only.
/// Its services come through one public method void Construct(IFoo* foo, …), before OnCreated. One whose factory calls
/// Construct itself (a unit, its inputs, detectors, animator) says static constexpr bool Injected = false;
class Component : public Lifetime {
public:
    virtual ~Component();
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    SceneObject& Object() const { return *_object; }
    Transform& GetTransform() const;
    bool IsEnabled() const { return _isEnabled; }  // its own flag
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return _isOn; }
    Routine StartRoutine(Routine routine);  // ends when the component is disabled or destroyed; an error when it is off
    void StopRoutines();
    void Inject(IObjectResolver& resolver);  // its class's Construct, alone
    void Destroy();                          // this one alone, at the end of the frame
    /// Never 0 or -1, spread, unique over objects and components.
    int InstanceId() const { return _id; }
    const ComponentClass& Class() const { return *_class; }
    /// Whether the nodes below belong to this component alone: nobody above it finds them by their names.
    virtual bool OwnsNames() const { return false; }

protected:
    Component();

    friend class PhysicsWorld;      // tells what touched
    friend struct AnimationEvents;  // tells what a clip calls
    virtual void OnCreated() {}     // once, when first active in the hierarchy
    virtual void OnEnabled() {}
    virtual void OnStart() {}  // once, before the first update
    virtual void OnUpdate() {}
    virtual void OnFixedUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}  // only of one that was created
    // from physics, after the step; on the collider's object and on the one that holds its body
    virtual void OnContactStarted(const Contact&) {}
    virtual void OnContactStays(const Contact&) {}
    virtual void OnTriggerEntered(Collider& /*own*/, Collider& /*other*/) {}
    virtual void OnTriggerLeft(Collider& /*own*/, Collider& /*other*/) {}
    virtual void OnControllerHit(CharacterController& /*by*/) {}
    virtual void OnJointBroken(Joint&) {}
    // from a clip's event
    virtual void OnAnimationEvent(std::string_view /*name*/, std::string_view /*text*/) {}

private:
    friend class SceneObject;
    friend class ComponentCalls;
    void TurnOnOrOff();
    void Free();
    bool IsGone() const { return _isDoomed; }

    SceneObject* _object;
    const ComponentClass* _class;
    std::unique_ptr<Lifetime, void (*)(Lifetime*)> _routines{nullptr, nullptr};
    int _id;
    std::array<int, 4> _places{-1, -1, -1, -1};  // in the lists of those that are called
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isOn = false;  // between OnEnabled and OnDisabled
    bool _isStarted = false;
    bool _isDoomed = false;
};

}  // namespace engine

#include "engine/scene/ComponentClass.h"  // so that whoever describes a component has its record
