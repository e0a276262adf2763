#pragma once

namespace game {

class IAnimatorStateInfoController;

/// Connects a controller's set of tags with the tagged states of its animator.
struct AnimatorStateInfoHelper {
    static bool IsValid(IAnimatorStateInfoController* controller);
    static void Register(IAnimatorStateInfoController* controller);
    static void UnRegister(IAnimatorStateInfoController* controller);
};

}  // namespace game
