#include "engine/timeline/TimelineTarget.h"

#include "engine/scene/SceneObject.h"

namespace engine {

TimelineTarget::TimelineTarget(SceneObject* object) : _thing(object), _object(object) {}
TimelineTarget::TimelineTarget(Transform* transform)
    : _thing(transform), _object(transform == nullptr ? nullptr : &transform->Object()) {}
TimelineTarget::TimelineTarget(Component* component)
    : _thing(component), _object(component == nullptr ? nullptr : &component->Object()) {}

SceneObject* TimelineTarget::Object() const { return _thing == nullptr ? nullptr : _object.Get(); }

}  // namespace engine
