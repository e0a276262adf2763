#pragma once
#include "game/units/acrobatics/AcrobaticProbes.h"
#include "game/units/skills/climbing/ClimbSkill.h"

namespace game {

/// One climbing animation.
struct PullUpVariant {
    AnimatorTriggerInfo animation;
    Vector2 preferredHeightOffset{0};  // m, minimum and maximum height of the ledge above the feet
    float rootHeightOffset = 0;        // m that the animation itself rises
    AnimationCurve verticalMovementCurve;
    AnimationCurve horizontalMovementCurve;

    DESCRIBED(PullUpVariant)
};
struct PullUpSkillModel : ActiveSkillModel {
    std::shared_ptr<IActiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;
    const PullUpVariant* GetPullUpVariant(float heightOffset) const;  // a random suitable one; nullptr: none

    std::vector<PullUpVariant> pullUpVariants;

    DESCRIBED(PullUpSkillModel)
};

struct PullUpArguments : SkillArguments {
    PullUpState Ledge;
};

class PullUpSkill final : public ClimbSkill {
public:
    PullUpSkill(IUnit* unit, const PullUpSkillModel& data) : ClimbSkill(unit, data), Data(data) {}

protected:
    void SetParameters(const SkillArguments* args) override;
    Routine SkillSequence() override;

private:
    const PullUpSkillModel& Data;
    PullUpState _pullUpState;
};

}  // namespace game
