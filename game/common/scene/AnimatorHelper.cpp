#include "game/common/scene/AnimatorHelper.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(AnimatorHelper, animator, param)

void AnimatorHelper::SetBool(bool value) {
    if (animator && animator->Object().IsActiveInHierarchy() && animator->IsInitialised()) {
        animator->SetBool(NameHash(param), value);
    }
}

}  // namespace game
