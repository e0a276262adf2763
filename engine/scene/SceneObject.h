#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/scene/Component.h"

namespace engine {

class Transform;
class UiTransform;

/// A node of a scene: name, layer, tag, own activity, a transform, components.
class SceneObject : public Lifetime {
public:
    /// Create it inactive, add, set and inject, then activate: on an active one Add runs OnCreated at once.
    /// Below a UiTransform it gets one too; CreateCanvas makes the first.
    static SceneObject* Create(std::string name, Transform* parent = nullptr, bool active = true);
    static SceneObject* CreateCanvas(std::string name);
    static SceneObject* Clone(const SceneObject& source, Transform* parent = nullptr, bool active = true);
    const std::string& Name() const;
    void SetName(std::string name);
    const std::string& Tag() const;
    void SetTag(std::string tag);
    int Layer() const;
    void SetLayer(int layer);  // "Environment" is 6, "Car" is 11: default masks hold these
    void KeepAcrossScenes();
    bool IsActive() const;  // its own flag
    bool IsActiveInHierarchy() const;
    void SetActive(bool active);  // enable and disable hooks run inside the call
    Transform& GetTransform();
    UiTransform* GetUiTransform();                                  // nullptr outside a canvas
    template <class T> T* Get() { Unwritten("SceneObject::Get"); }  // class or interface, on this object only
    template <class T> T* GetInChildren(bool /*inactiveToo*/ = false) { Unwritten("SceneObject::GetInChildren"); }
    template <class T> std::vector<T*> GetAllInChildren(bool /*inactiveToo*/ = false) {
        Unwritten("SceneObject::GetAllInChildren");
    }
    template <class T> T* GetInParents(bool /*inactiveToo*/ = false) { Unwritten("SceneObject::GetInParents"); }
    template <class T> T* Add() { Unwritten("SceneObject::Add"); }
    std::span<Component* const> Components() const;  // in the order in which they were added
    void Destroy(float delay = 0);  // at the end of the frame, or later; layout and drawing skip it from now on
};

}  // namespace engine
