#pragma once

namespace game {

class AnimatorStateInfoSet;

class IAnimatorStateInfoController {
public:
    virtual ~IAnimatorStateInfoController() = default;
    virtual game::AnimatorStateInfoSet* AnimatorStateInfoSet() = 0;
};

}  // namespace game
