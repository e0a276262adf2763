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

/// A component lists plain interfaces: class Unit : public Component, public IUnit. It isn't final, and is made only by
/// SceneObject::Add or from a template. It gets its services through one public method void Construct(IFoo* foo, …),
/// before OnCreated. If its factory calls Construct itself (for a unit, its inputs, detectors, animator), it declares
/// static constexpr bool Injected = false;
class Component : public Lifetime {
public:
    virtual ~Component();
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    SceneObject& Object() const { return *_object; }
    Transform& GetTransform() const { return *_transform; }
    bool IsEnabled() const { return _isEnabled; }  // its own flag
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return _isOn; }
    Routine StartRoutine(Routine routine);  // ends when the component is disabled or destroyed; throws if it is off
    void StopRoutines();
    void Inject(IObjectResolver& resolver);  // calls Construct on this component only
    void Destroy();                          // this component only, at the end of the frame
    /// Unique over objects and components, never 0 or -1, and not consecutive.
    int InstanceId() const { return _id; }
    const ComponentClass& Class() const { return *_class; }
    /// Whether the nodes below belong only to this component: searches by name from above skip them.
    virtual bool OwnsNames() const { return false; }

protected:
    Component();

    friend class PhysicsWorld;      // reports contacts
    friend struct AnimationEvents;  // reports a clip's calls
    virtual void OnCreated() {}     // once, when first active in the hierarchy
    virtual void OnEnabled() {}
    virtual void OnStart() {}  // once, before the first update
    virtual void OnUpdate() {}
    virtual void OnFixedUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}  // only if it was created
    // from physics, after the step; called on the collider's object and on the one with its body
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
    Transform* _transform = nullptr;  // the object's
    const ComponentClass* _class;
    std::unique_ptr<Lifetime, void (*)(Lifetime*)> _routines{nullptr, nullptr};
    int _id;
    std::array<int, 4> _places{-1, -1, -1, -1};  // in the lists of ComponentCalls
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isOn = false;  // between OnEnabled and OnDisabled
    bool _isStarted = false;
    bool _isDoomed = false;
};

}  // namespace engine

#include "engine/scene/ComponentClass.h"  // so that component descriptions always have its record
