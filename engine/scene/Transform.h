#pragma once
#include "engine/base/Lifetime.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

class PlacementWatcher;
class SceneObject;

class Transform : public Lifetime {
public:
    virtual ~Transform();
    SceneObject& Object() const;
    Vector3 Position() const;
    void SetPosition(Vector3 position);
    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    Quaternion Rotation() const;
    void SetRotation(Quaternion rotation);
    Quaternion LocalRotation() const;
    void SetLocalRotation(Quaternion rotation);
    Vector3 LocalScale() const;
    void SetLocalScale(Vector3 scale);
    Vector3 Forward() const;
    void SetForward(Vector3 forward);
    Vector3 Right() const;
    Vector3 Up() const;
    Transform* Parent() const;
    void SetParent(Transform* parent, bool keepWorldPose = true);
    int ChildCount() const;
    Transform* Child(int index) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // drawing order of windows
    Vector3 ToWorld(Vector3 localPoint) const;
    Vector3 ToLocal(Vector3 worldPoint) const;
    Vector3 DirectionToWorld(Vector3 local) const;
    Vector3 DirectionToLocal(Vector3 world) const;
    void Watch(PlacementWatcher& watcher);  // several may watch one; each ends it before it is gone
    void Unwatch(PlacementWatcher& watcher);
};

}  // namespace engine
