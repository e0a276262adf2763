#include "game/activities/roosters/RoosterArena.h"

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/loop/Waits.h"

namespace game {

DESCRIBE(RoosterArena)
DESCRIBE(RoosterNPCsAnimationsController, _secondsToChangeAnimations, _animators)

void RoosterNPCsAnimationsController::OnEnabled() {
    _change = Change();
    _change.Start(*this);
}

Routine RoosterNPCsAnimationsController::Change() {
    while (true) {
        co_await Seconds{_secondsToChangeAnimations};
        for (const Ref<Animator>& animator : _animators) {
            if (animator) animator->SetInt(NameHash("AnimationIndex"), Random::Range(0, 3));
        }
    }
}

}  // namespace game
