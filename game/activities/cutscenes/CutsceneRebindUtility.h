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
    /// Gives the first track that moves the key the replacement to move.
    static void Rebind(TimelinePlayer& director, TimelineTarget keyObject, TimelineTarget replacement);
    static Animator* GetObjectAnimator(SceneObject& object);  // a new one if it has none
};

}  // namespace game
