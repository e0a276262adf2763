/*
 * Connects an animator's AnimatorTagBase behaviours to the controller's AnimatorStateInfoSet and
 * disconnects them again. Both directions do nothing when the controller, its set or the set's
 * animator is null.
 */
#include "game/Units/CoreUnit/Animator/AnimatorStateInfoHelper.h"

#include "engine/animation/Animator.h"
#include "game/Units/CoreUnit/Animator/AnimatorStateInfoSet.h"
#include "game/Units/CoreUnit/Animator/AnimatorTagBase.h"
#include "game/Units/CoreUnit/Animator/IAnimatorStateInfoController.h"

namespace game {

// The order matters: each pointer is tested before the next one is reached through it.
bool AnimatorStateInfoHelper::IsValid(IAnimatorStateInfoController* controller) {
    return controller != nullptr && controller->AnimatorStateInfoSet() != nullptr &&
           controller->AnimatorStateInfoSet()->animator != nullptr;
}

void AnimatorStateInfoHelper::Register(IAnimatorStateInfoController* controller) {
    if (!IsValid(controller)) return;
    AnimatorStateInfoSet& set = *controller->AnimatorStateInfoSet();
    set.RegisterListener(set.animator->Behaviours<AnimatorTagBase>());
}

void AnimatorStateInfoHelper::UnRegister(IAnimatorStateInfoController* controller) {
    if (!IsValid(controller)) return;
    AnimatorStateInfoSet& set = *controller->AnimatorStateInfoSet();
    // The behaviours are asked for again here; Register keeps no list of its own.
    set.RemoveListener(set.animator->Behaviours<AnimatorTagBase>());
}

}  // namespace game
