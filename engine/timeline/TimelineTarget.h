#pragma once
#include "engine/base/Ref.h"

namespace engine {

class Component;
class SceneObject;
class Transform;

/// The target of a track: a scene object, its transform or one of its components. Only equal to exactly the same thing,
/// so code that replaces a timeline's objects finds the right track.
class TimelineTarget {
public:
    TimelineTarget() = default;
    TimelineTarget(std::nullptr_t) {}
    TimelineTarget(SceneObject* object);
    TimelineTarget(Transform* transform);
    TimelineTarget(Component* component);

    SceneObject* Object() const;  // its owner; nullptr: none, or gone
    bool operator==(const TimelineTarget& other) const { return _thing == other._thing; }

private:
    Ref<Lifetime> _thing;
    Ref<SceneObject> _object;
};

}  // namespace engine
