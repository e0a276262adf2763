#pragma once
#include "engine/timeline/TimelineTarget.h"

namespace engine {
class Animator;
class SceneObject;
class TimelinePlayer;
}  // namespace engine

namespace game {
using namespace engine;

struct CutsceneRebindUtility {
    /// Makes the first track that moves `keyObject` move the replacement instead.
    static void Rebind(TimelinePlayer& director, TimelineTarget keyObject, TimelineTarget replacement);
    static Animator* GetObjectAnimator(SceneObject& object);  // adds one if it has none
};

}  // namespace game
