#include "game/units/skills/climbing/PullUpSkill.h"

#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Owned.h"
#include "game/common/log/DevLogs.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/skills/climbing/Variants.h"

namespace game {

DESCRIBE(PullUpVariant, animation, preferredHeightOffset, rootHeightOffset, verticalMovementCurve,
         horizontalMovementCurve)
DESCRIBE_DERIVED(PullUpSkillModel, ActiveSkillModel, pullUpVariants)

std::shared_ptr<IActiveSkill> PullUpSkillModel::CreateSkill(IUnit* unit, IObjectResolver&) const {
    return MakeShared<PullUpSkill>(unit, *this);
}

const PullUpVariant* PullUpSkillModel::GetPullUpVariant(float heightOffset) const {
    if (auto info = DevLogs::Info()) info.Log(Format("Pull up height {0}", heightOffset));
    return AnyVariant(pullUpVariants, [=](const PullUpVariant& variant) {
        return IsWithin(heightOffset, variant.preferredHeightOffset);
    });
}

void PullUpSkill::SetParameters(const SkillArguments* args) {
    _pullUpState = ArgumentsOf<PullUpArguments>(args, "PullUpState").Ledge;
}

Routine PullUpSkill::SkillSequence() {
    Watch(_pullUpState.Wall.Get());
    const Vector3 way = _pullUpState.WallSurfacePoint - UnitBody->Position();
    if (const PullUpVariant* variant = Data.GetPullUpVariant(way.y)) {
        Way over{.Animation = variant->animation,
                 .VerticalCurve = variant->verticalMovementCurve,
                 .HorizontalCurve = variant->horizontalMovementCurve,
                 .Rise = {0, way.y - variant->rootHeightOffset, 0},
                 .Length = {way.x, 0, way.z}};
        co_await Follow(std::move(over));
    }
    SkillComplete();
}

}  // namespace game
