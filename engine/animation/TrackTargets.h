#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class AnimationClip;
class SceneObject;

/// Applies clips' tracks to the objects below one, which it looks up only once.
class TrackTargets {
public:
    void Apply(const AnimationClip& clip, SceneObject& root, float time);  // share of the clip

private:
    std::vector<std::pair<const AnimationClip*, std::vector<Ref<SceneObject>>>> _found;
};

/// Calls the object's components when a clip reaches a `call`.
void CallAnimationEvent(SceneObject& object, std::string_view name, std::string_view text);

}  // namespace engine
