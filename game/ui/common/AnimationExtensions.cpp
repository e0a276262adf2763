/*
 * Plays a clip from a coroutine that checks once per frame whether the clip has ended.
 */
#include "game/ui/common/AnimationExtensions.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/loop/Waits.h"

namespace game {

Routine AnimationExtensions::PlayUnscaled(Ref<ClipPlayer> animation, Delegate<void()> onComplete) {
    return PlayUnscaled(animation, animation->DefaultClip, std::move(onComplete));
}

// The arguments are taken by value, since the coroutine goes on after the call that made it has
// returned.
Routine AnimationExtensions::PlayUnscaled(Ref<ClipPlayer> animation, std::string clipName,
                                          Delegate<void()> onComplete) {
    animation->UsesRealTime = true;
    animation->Play(clipName);
    while (animation && animation->IsPlaying()) co_await NextFrame{};
    // Also reached when the player is destroyed midway, so `onComplete` is called then too.
    co_await NextFrame{};
    if (onComplete) onComplete();
}

}  // namespace game
