#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// A trigger of the animator, and which variant to play.
struct AnimatorTriggerInfo {
    std::string parameterName;
    int parameterValue = 0;

    void Reset() { *this = {}; }
    std::string ToString() const {
        return "Animation(Key:" + parameterName + " Value:" + std::to_string(parameterValue) + ")";
    }

    DESCRIBED(AnimatorTriggerInfo)
};

}  // namespace game
