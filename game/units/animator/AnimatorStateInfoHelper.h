#pragma once

namespace game {

class IAnimatorStateInfoController;

/// Ties a controller's set of tags to the tagged states of its animator.
struct AnimatorStateInfoHelper {
    static bool IsValid(IAnimatorStateInfoController* controller);
    static void Register(IAnimatorStateInfoController* controller);
    static void UnRegister(IAnimatorStateInfoController* controller);
};

}  // namespace game
