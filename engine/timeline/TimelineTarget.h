#pragma once
#include "engine/base/Ref.h"

namespace engine {

class Component;
class SceneObject;
class Transform;

/// What a track moves: a scene object, its transform or one of its components. Equal to the very same thing alone, so
/// that whoever puts other objects into a timeline finds the right track.
class TimelineTarget {
public:
    TimelineTarget() = default;
    TimelineTarget(std::nullptr_t) {}
    TimelineTarget(SceneObject* object);
    TimelineTarget(Transform* transform);
    TimelineTarget(Component* component);

    SceneObject* Object() const;  // that it belongs to; nullptr: none, or gone
    bool operator==(const TimelineTarget& other) const { return _thing == other._thing; }

private:
    Ref<Lifetime> _thing;
    Ref<SceneObject> _object;
};

}  // namespace engine
