#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/Transform.h"

namespace engine {

class Scene;
class UiTransform;
struct FrameHook;
struct ResetHook;

/// A node of a scene, with a name, layer, tag, active flag, transform and components.
class SceneObject : public Lifetime {
public:
    /// Create it inactive, add components, set and inject them, then activate it: on an active one, Add runs OnCreated
    /// at once. Below a UiTransform it gets one too; CreateCanvas makes the first.
    static SceneObject* Create(std::string name, Transform* parent = nullptr, bool active = true);
    static SceneObject* CreateCanvas(std::string name);
    static SceneObject* Clone(const SceneObject& source, Transform* parent = nullptr, bool active = true);

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    const std::string& Tag() const;  // "Untagged" by default
    void SetTag(std::string tag);
    static std::span<SceneObject* const> Tagged(std::string_view tag);  // even inactive ones, in no particular order
    int Layer() const { return _layer; }
    void SetLayer(int layer);       // "Environment" is 6, "Car" is 11: default masks contain these numbers
    void SetLayerOfAll(int layer);  // including children
    void KeepAcrossScenes();        // for roots only
    void MoveTo(Scene& scene);      // for roots only
    Scene& GetScene() const;
    bool IsActive() const { return _isActive; }  // its own flag
    bool IsActiveInHierarchy() const { return _isOn; }
    void SetActive(bool active);  // enable and disable hooks run inside the call
    Transform& GetTransform() const { return *_transform; }
    UiTransform* GetUiTransform() const { return _transform->AsUi(); }  // nullptr outside a canvas
    int InstanceId() const { return _id; }

    // By class or interface; nullptr if absent. These also work on objects that were never active.
    template <class T> T* Get() const;  // on this object only
    template <class T> std::vector<T*> GetAll() const;
    template <class T> T* GetInChildren(bool inactiveToo = false) const;  // itself first, then depth first
    template <class T> std::vector<T*> GetAllInChildren(bool inactiveToo = false) const;
    template <class T> T* GetInParents(bool inactiveToo = false) const;  // itself first
    template <class T> T* Add() { return static_cast<T*>(Add(ComponentClassOf<T>())); }
    template <class T> T* GetOrAdd() {
        T* found = Get<T>();
        return found != nullptr ? found : Add<T>();
    }
    Component* Add(const ComponentClass& kind);
    std::span<Component* const> Components() const { return _components; }  // in the order they were added

    void Destroy(float delay = 0);  // at the end of the frame, or later; layout and drawing skip it from now on
    void DestroyNow();              // its hooks run inside the call: for lists that are rebuilt at once
    bool IsDoomed() const;          // whether it or one of its parents was given to Destroy

private:
    friend class Component;
    friend class ComponentCalls;
    friend class Scene;
    friend class Transform;
    explicit SceneObject(std::string name);
    ~SceneObject();
    void Settle(Transform* parent, bool active);
    void TurnOnOrOff();
    void TellDestroyed();
    void EndAll();
    static void Doom(Component& component);
    static void FreeDoomed();
    static void Forget();
    static const FrameHook s_destroy;
    static const ResetHook s_reset;

    /// Calls found(component) for each until it returns true.
    template <class Found> bool Visit(bool inactiveToo, const Found& found) const;

    std::string _name;
    Transform* _transform = nullptr;
    std::vector<Component*> _components;
    Scene* _scene = nullptr;  // for roots
    int _id;
    std::uint16_t _tag = 0;
    std::uint8_t _layer = 0;
    bool _isActive = true;
    bool _isOn = false;
    bool _isDoomed = false;
};

template <class T> T* ComponentAs(Component& component) {
    if constexpr (std::is_same_v<T, Component>) {
        return &component;
    } else {
        return static_cast<T*>(component.Class().As(component, KeyOf<T>(), [](Component& any) -> void* {
            return const_cast<std::remove_cv_t<T>*>(dynamic_cast<T*>(&any));
        }));
    }
}

template <class T> T* SceneObject::Get() const {
    for (Component* component : _components) {
        if (T* found = ComponentAs<T>(*component)) return found;
    }
    return nullptr;
}

template <class T> std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> all;
    for (Component* component : _components) {
        if (T* found = ComponentAs<T>(*component)) all.push_back(found);
    }
    return all;
}

// Activity is judged relative to the object where the search starts, so a copy that is still inactive can be searched.
template <class Found> bool SceneObject::Visit(bool inactiveToo, const Found& found) const {
    for (Component* component : _components) {
        if (found(*component)) return true;
    }
    for (Transform* child : _transform->_children) {
        if ((inactiveToo || child->Object()._isActive) && child->Object().Visit(inactiveToo, found)) return true;
    }
    return false;
}

template <class T> T* SceneObject::GetInChildren(bool inactiveToo) const {
    T* first = nullptr;
    Visit(inactiveToo, [&](Component& component) { return (first = ComponentAs<T>(component)) != nullptr; });
    return first;
}

template <class T> std::vector<T*> SceneObject::GetAllInChildren(bool inactiveToo) const {
    std::vector<T*> all;
    Visit(inactiveToo, [&](Component& component) {
        if (T* found = ComponentAs<T>(component)) all.push_back(found);
        return false;
    });
    return all;
}

template <class T> T* SceneObject::GetInParents(bool inactiveToo) const {
    for (const Transform* at = _transform; at != nullptr; at = at->Parent()) {
        if (at != _transform && !inactiveToo && !at->Object().IsActive()) continue;
        if (T* found = at->Object().Get<T>()) return found;
    }
    return nullptr;
}

}  // namespace engine
