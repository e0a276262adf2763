#pragma once
#include <string_view>
#include <vector>

#include "engine/base/Lifetime.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

class JsonReader;
class PlacementWatcher;
class SceneObject;
class UiTransform;

class Transform : public Lifetime {
public:
    Transform() = default;
    virtual ~Transform();
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    SceneObject& Object() const { return *_object; }
    Vector3 Position() const { return World().Position; }
    void SetPosition(Vector3 position);
    Vector3 LocalPosition() const { return _local.Position; }
    void SetLocalPosition(Vector3 position);
    Quaternion Rotation() const { return World().Rotation; }
    void SetRotation(Quaternion rotation);
    Quaternion LocalRotation() const { return _local.Rotation; }
    void SetLocalRotation(Quaternion rotation);
    void SetPose(Vector3 position, Quaternion rotation);       // in the world
    void SetLocalPose(Vector3 position, Quaternion rotation);  // sets both at once
    Vector3 LocalScale() const { return _local.Scale; }
    void SetLocalScale(Vector3 scale);
    Vector3 WorldScale() const { return World().Scale; }
    Vector3 Forward() const;
    void SetForward(Vector3 forward);  // using the world's up; a zero vector changes nothing
    Vector3 Right() const;
    Vector3 Up() const;

    Transform* Parent() const { return _parent; }
    /// Keeps its place in the world, or its place relative to the parent. nullptr: makes it a root of the same scene.
    void SetParent(Transform* parent, bool keepWorldPose = true);
    int ChildCount() const { return static_cast<int>(_children.size()); }
    Transform* Child(int index) const { return _children.at(static_cast<std::size_t>(index)); }
    Transform* Find(std::string_view path) const;  // "Body/Head"; nullptr if there is none
    bool IsBelow(const Transform& other) const;    // or the same
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // drawing order of windows; too high a number means last

    Vector3 ToWorld(Vector3 localPoint) const;
    Vector3 ToLocal(Vector3 worldPoint) const;
    Vector3 DirectionToWorld(Vector3 local) const;
    Vector3 DirectionToLocal(Vector3 world) const;

    void Watch(PlacementWatcher& watcher);
    void Unwatch(PlacementWatcher& watcher);

    virtual UiTransform* AsUi() { return nullptr; }
    /// Copies the place relative to the parent, and anything else that this kind of transform has authored.
    virtual void CopyFrom(const Transform& other);
    /// Reads an object's member in a template that only this kind of transform knows; false: unknown.
    virtual bool ReadField(std::string_view /*name*/, JsonReader& /*reader*/) { return false; }

protected:
    struct Placement {
        Vector3 Position{0};
        Quaternion Rotation{1, 0, 0, 0};
        Vector3 Scale{1};
    };
    /// The kind of transform that new children get: below a canvas, the canvas's kind.
    virtual Transform* MakeForChild() const { return new Transform; }
    /// The parent, order or number of children has changed.
    virtual void OnFamilyChanged() {}

private:
    friend class Scene;
    friend class SceneObject;
    const Placement& World() const;
    void Move(bool changesMore = false);
    void Leave();

    SceneObject* _object = nullptr;
    Transform* _parent = nullptr;
    // Thousands move in each frame: what World and Move need lies side by side in memory.
    Placement _local;
    mutable Placement _world;
    mutable bool _isStale = true;  // then everything below it is too
    int _index = 0;                // among the parent's children, or the scene's roots
    std::vector<Transform*> _children;
    std::vector<PlacementWatcher*> _watchers;
};

}  // namespace engine
