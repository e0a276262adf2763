#pragma once
#include <string_view>

#include "engine/animation/AnimatorController.h"

namespace engine {
class Animator;
}

namespace game {
using namespace engine;

/// Looks up parameters by name; finds none without an animator.
struct AnimatorParameterHelper {
    static const engine::AnimatorParameter* GetValidParameter(const Animator* animator, std::string_view parameterName);
    static bool GetValidParameter(const Animator* animator, std::string_view parameterName,
                                  engine::AnimatorParameter& parameter);
    static bool ContainsParameter(const Animator* animator, std::string_view parameterName);
    static bool ContainsParameter(const Animator* animator, std::string_view parameterName, ParameterKind kind);
};

/// A parameter that the controller might not have.
class AnimatorParameter {
public:
    AnimatorParameter(const Animator* animator, std::string_view parameter);
    operator int() const;  // the name's hash; -1 if the parameter doesn't exist

    bool isValid = false;

private:
    const engine::AnimatorParameter* _parameter = nullptr;
};

}  // namespace game
