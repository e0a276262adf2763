#pragma once
#include "game/units/acrobatics/AcrobaticProbes.h"
#include "game/units/skills/climbing/ClimbSkill.h"

namespace game {

/// One animation, and how far it carries the body.
struct JumpOverObstacleVariant {
    float GetExtraHeight(float height) const { return height > rootHeightOffset ? height - rootHeightOffset : 0; }
    float GetExtraLength(float length) const { return length > rootLengthOffset ? length - rootLengthOffset : 0; }

    AnimationCurve verticalMovementCurve;
    AnimationCurve horizontalMovementCurve;
    AnimatorTriggerInfo animation;
    Vector2 preferredHeightOffset{0};  // m, minimum and maximum height of the landing place above the feet
    Vector2 preferredLengthOffset{0};  // m, minimum and maximum distance to it
    float rootHeightOffset = 0;        // m that the animation itself rises
    float rootLengthOffset = 0;        // m that it moves forwards

    DESCRIBED(JumpOverObstacleVariant)
};
struct JumpOverObstacleSkillModel : ActiveSkillModel {
    std::shared_ptr<IActiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;
    const JumpOverObstacleVariant* GetJumpVariant(float height, float length) const;  // a random match; nullptr: none

    std::vector<JumpOverObstacleVariant> jumpVariants;

    DESCRIBED(JumpOverObstacleSkillModel)
};

struct JumpOverObstacleArguments : SkillArguments {
    JumpOverObstacleState Obstacle;
};

/// A jump over something low, landing behind it.
class JumpOverObstacleSkill final : public ClimbSkill {
public:
    JumpOverObstacleSkill(IUnit* unit, const JumpOverObstacleSkillModel& data) : ClimbSkill(unit, data), Data(data) {}

protected:
    void SetParameters(const SkillArguments* args) override;
    Routine SkillSequence() override;

private:
    const JumpOverObstacleSkillModel& Data;
    JumpOverObstacleState _jumpState;
};

}  // namespace game
