#include "game/units/animator/AnimatorStateInfoHelper.h"

#include "engine/animation/Animator.h"
#include "game/units/animator/AnimatorStateInfoSet.h"
#include "game/units/animator/AnimatorTagBase.h"
#include "game/units/animator/IAnimatorStateInfoController.h"

namespace game {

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
    set.RemoveListener(set.animator->Behaviours<AnimatorTagBase>());
}

}  // namespace game
