#pragma once
#include "game/units/acrobatics/AcrobaticProbes.h"
#include "game/units/skills/climbing/ClimbSkill.h"

namespace game {

/// One animation, and how far it carries a body.
struct JumpOverObstacleVariant {
    float GetExtraHeight(float height) const { return height > rootHeightOffset ? height - rootHeightOffset : 0; }
    float GetExtraLength(float length) const { return length > rootLengthOffset ? length - rootLengthOffset : 0; }

    AnimationCurve verticalMovementCurve;
    AnimationCurve horizontalMovementCurve;
    AnimatorTriggerInfo animation;
    Vector2 preferredHeightOffset{0};  // m, from and to: of the place behind the obstacle above the body's
    Vector2 preferredLengthOffset{0};  // m, from and to: how far away that is
    float rootHeightOffset = 0;        // m that the animation itself goes up
    float rootLengthOffset = 0;        // m that it goes ahead

    DESCRIBED(JumpOverObstacleVariant)
};
struct JumpOverObstacleSkillModel : ActiveSkillModel {
    std::shared_ptr<IActiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;
    const JumpOverObstacleVariant* GetJumpVariant(float height, float length) const;  // any that suits; nullptr: none

    std::vector<JumpOverObstacleVariant> jumpVariants;

    DESCRIBED(JumpOverObstacleSkillModel)
};

struct JumpOverObstacleArguments : SkillArguments {
    JumpOverObstacleState Obstacle;
};

/// A jump over something low, and down behind it.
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
