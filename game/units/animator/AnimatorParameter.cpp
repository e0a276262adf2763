#include "game/units/animator/AnimatorParameter.h"

#include "engine/animation/Animator.h"

namespace game {

const engine::AnimatorParameter* AnimatorParameterHelper::GetValidParameter(const Animator* animator,
                                                                            std::string_view parameterName) {
    if (animator == nullptr) return nullptr;
    for (const engine::AnimatorParameter& parameter : animator->Parameters()) {
        if (parameter.Name == parameterName) return &parameter;
    }
    return nullptr;
}

bool AnimatorParameterHelper::GetValidParameter(const Animator* animator, std::string_view parameterName,
                                                engine::AnimatorParameter& parameter) {
    const engine::AnimatorParameter* found = GetValidParameter(animator, parameterName);
    if (found != nullptr) parameter = *found;
    return found != nullptr;
}

bool AnimatorParameterHelper::ContainsParameter(const Animator* animator, std::string_view parameterName) {
    return GetValidParameter(animator, parameterName) != nullptr;
}

bool AnimatorParameterHelper::ContainsParameter(const Animator* animator, std::string_view parameterName,
                                                ParameterKind kind) {
    const engine::AnimatorParameter* found = GetValidParameter(animator, parameterName);
    return found != nullptr && found->Kind == kind;
}

AnimatorParameter::AnimatorParameter(const Animator* animator, std::string_view parameter)
    : isValid(AnimatorParameterHelper::ContainsParameter(animator, parameter)),
      _parameter(AnimatorParameterHelper::GetValidParameter(animator, parameter)) {}

AnimatorParameter::operator int() const { return isValid ? NameHash(_parameter->Name) : -1; }

}  // namespace game
