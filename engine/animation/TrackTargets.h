#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class AnimationClip;
class SceneObject;

/// Shows clips' tracks on the objects below one, which it finds once.
class TrackTargets {
public:
    void Apply(const AnimationClip& clip, SceneObject& root, float time);  // share of the clip

private:
    std::vector<std::pair<const AnimationClip*, std::vector<Ref<SceneObject>>>> _found;
};

/// Tells the object's components that a clip reached a `call`.
void CallAnimationEvent(SceneObject& object, std::string_view name, std::string_view text);

}  // namespace engine
