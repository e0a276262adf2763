#pragma once
#include "game/units/animator/AnimatorTagBase.h"

namespace game {

/// The tags used in code.
struct AnimatorTags {
    static constexpr const char* IsReloading = "IsReloading";
    static constexpr const char* IgnoreIK = "IgnoreIK";
    static constexpr const char* IgnoreSupportHandIK = "IgnoreSupportHandIK";
    static constexpr const char* UpperbodyPose = "Upperbody Pose";
    static constexpr const char* IsThrowing = "IsThrowing";
    static constexpr const char* Equipping = "IsEquipping";
};

/// In a controller: `tags IgnoreIK "Upperbody Pose"`
class AnimatorTag : public AnimatorTagBase {
public:
    void OnStateEntered(Animator& animator, const AnimatorState& state) override;
    void OnStateUpdated(Animator& animator, const AnimatorState& state) override;
    void OnStateLeft(Animator& animator, const AnimatorState& state) override;

    std::vector<std::string> tags{"CustomAction"};
};

}  // namespace game
