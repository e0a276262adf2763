/*
 * Takes a unit over an obstacle: it measures the height and length from the body to a landing
 * place behind the obstacle, picks a variant whose ranges fit both, and follows that variant's
 * animation and curves. If none fits, the skill completes without moving the unit. SetParameters()
 * has to come first, as the sequence reads the obstacle from _jumpState.
 */
#include "game/units/skills/climbing/JumpOverObstacleSkill.h"

#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "game/common/log/DevLogs.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/skills/climbing/Variants.h"

namespace game {

DESCRIBE(JumpOverObstacleVariant, verticalMovementCurve, horizontalMovementCurve, animation, preferredHeightOffset,
         preferredLengthOffset, rootHeightOffset, rootLengthOffset)
DESCRIBE_DERIVED(JumpOverObstacleSkillModel, ActiveSkillModel, jumpVariants)

namespace {

constexpr float BehindObstacle = 1.25f;  // body radii behind the obstacle, where it lands

}  // namespace

std::shared_ptr<IActiveSkill> JumpOverObstacleSkillModel::CreateSkill(IUnit* unit, IObjectResolver&) const {
    return MakeShared<JumpOverObstacleSkill>(unit, *this);
}

const JumpOverObstacleVariant* JumpOverObstacleSkillModel::GetJumpVariant(float height, float length) const {
    if (auto info = DevLogs::Info()) info.Log(Format("Overtake height {0} length {1}", height, length));
    return AnyVariant(jumpVariants, [=](const JumpOverObstacleVariant& variant) {
        return IsWithin(height, variant.preferredHeightOffset) && IsWithin(length, variant.preferredLengthOffset);
    });
}

void JumpOverObstacleSkill::SetParameters(const SkillArguments* args) {
    _jumpState = ArgumentsOf<JumpOverObstacleArguments>(args, "JumpOverObstacleState").Obstacle;
}

Routine JumpOverObstacleSkill::SkillSequence() {
    // Begins before the measuring, so that the obstacle is watched during the whole jump.
    Watch(_jumpState.Obstacle.Get());
    const Vector3 normal = _jumpState.ObstacleForwardNormal;
    // The normal points back towards the unit, so subtracting it leads beyond the far corner: by
    // 0.5 m for a body radius of 0.4 m.
    const Vector3 way =
        _jumpState.ObstacleEndCorner - normal * (BehindObstacle * UnitBody->Radius()) - UnitBody->Position();
    // Height and length are separated because each has its own range, curve and extra distance.
    const Vector3 ahead{way.x, 0, way.z};
    const float length = Length(ahead);
    if (const JumpOverObstacleVariant* variant = Data.GetJumpVariant(way.y, length)) {
        UnitBody->SetForward(-normal);
        // The curves are only referred to, so the variant must outlive the coroutine. With a
        // BackwardScale of 10, a curve that falls by 0.02 takes back 0.2 of its total.
        Way over{.Animation = variant->animation,
                 .VerticalCurve = variant->verticalMovementCurve,
                 .HorizontalCurve = variant->horizontalMovementCurve,
                 .Rise = {0, variant->GetExtraHeight(way.y), 0},
                 .Length = Normalized(ahead) * variant->GetExtraLength(length),
                 .BackwardScale = 10};
        co_await Follow(std::move(over));
    }
    SkillComplete();
}

}  // namespace game
