#pragma once
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"

namespace engine {
class ClipPlayer;
}

namespace game {
using namespace engine;

struct AnimationExtensions {
    /// Plays a clip in real time, even while the game is paused, then calls `onComplete`. A looping clip never ends by
    /// itself.
    static Routine PlayUnscaled(Ref<ClipPlayer> animation, Delegate<void()> onComplete = nullptr);
    static Routine PlayUnscaled(Ref<ClipPlayer> animation, std::string clipName, Delegate<void()> onComplete = nullptr);
};

}  // namespace game
