#include "engine/animation/TrackTargets.h"

#include <algorithm>
#include <cmath>
#include <exception>

#include "engine/animation/AnimatedProperty.h"
#include "engine/animation/AnimationClip.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {

// Degrees about the object's own axes: x first, then z, then y.
Quaternion TurnOf(Vector3 degrees) {
    Vector3 half = degrees * 0.00872664626f;
    return Quaternion(std::cos(half.y), 0, std::sin(half.y), 0) * Quaternion(std::cos(half.z), 0, 0, std::sin(half.z)) *
           Quaternion(std::cos(half.x), std::sin(half.x), 0, 0);
}

const AnimatedProperty position{
    "position", [](SceneObject& object, Vector3 values) { object.GetTransform().SetLocalPosition(values); }};
const AnimatedProperty rotation{
    "rotation", [](SceneObject& object, Vector3 values) { object.GetTransform().SetLocalRotation(TurnOf(values)); }};
const AnimatedProperty scale{"scale",
                             [](SceneObject& object, Vector3 values) { object.GetTransform().SetLocalScale(values); }};
const AnimatedProperty active{"active", [](SceneObject& object, Vector3 values) { object.SetActive(values.x > 0.5f); }};

}  // namespace

void TrackTargets::Apply(const AnimationClip& clip, SceneObject& root, float time) {
    auto found = std::find_if(_found.begin(), _found.end(), [&](auto& entry) { return entry.first == &clip; });
    if (found == _found.end()) {
        std::vector<Ref<SceneObject>> objects;
        for (const ClipTrack& track : clip.Tracks()) {
            Transform* target = track.Path.empty() ? &root.GetTransform() : root.GetTransform().Find(track.Path);
            objects.push_back(target == nullptr ? nullptr : &target->Object());
            if (objects.back() == nullptr) {
                Log::Warning("The clip " + clip.Name() + " finds no " + track.Path + " below " + root.Name());
            }
        }
        found = _found.insert(_found.end(), {&clip, std::move(objects)});
    }
    for (std::size_t i = 0; i < clip.Tracks().size(); ++i) {
        const ClipTrack& track = clip.Tracks()[i];
        if (SceneObject* object = found->second[i].Get()) track.Property->Set(*object, track.Values.At(time));
    }
}

struct AnimationEvents {
    static void Send(Component& component, std::string_view name, std::string_view text) {
        component.OnAnimationEvent(name, text);
    }
};

void CallAnimationEvent(SceneObject& object, std::string_view name, std::string_view text) {
    std::vector<Component*> components(object.Components().begin(), object.Components().end());
    for (Component* component : components) {
        try {
            AnimationEvents::Send(*component, name, text);
        } catch (...) {
            Log::Exception(std::current_exception(), "animation event " + std::string(name));
        }
    }
}

}  // namespace engine
