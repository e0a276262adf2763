#pragma once
#include <cstdint>
#include <vector>

#include "game/common/Ids.h"
#include "game/common/effects/EffectSelector.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/skills/PassiveSkillModel.h"
#include "game/units/stats/StatsDecorators.h"

namespace game {

struct ActiveSkillModel;

// What passive skills are made from. AddAttributesModel has a header of its own.

/// Changes the numbers of one active skill, or of all. Sums come before products.
struct SetSkillStatsPassiveSkillModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    const ActiveSkillModel* modifiedSkill = nullptr;  // nullptr: all are meant
    bool applyToAllSkills = false;
    std::vector<StatOperationModel> operations;

    DESCRIBED(SetSkillStatsPassiveSkillModel)
};

/// Flags.
enum class InvulnerabilityTriggerType : std::uint8_t { Respawn = 1, Ragdolled = 2 };
DESCRIBE_ENUM(InvulnerabilityTriggerType, Respawn, Ragdolled)
enum class InvulnerabilityEffectAnimation : std::uint8_t { Blink = 1 };
DESCRIBE_ENUM(InvulnerabilityEffectAnimation, Blink)

/// Nothing can hurt the unit for a while after it came back, or was knocked limp.
struct InvulnerabilityApplierPassiveSkillModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    float invulnerabilityDuration = 0;  // s
    bool canBeReapplied = false;        // it begins anew, when it happens again meanwhile
    InvulnerabilityTriggerType triggerType{};
    InvulnerabilityEffectAnimation invulnerabilityEffect{};

    DESCRIBED(InvulnerabilityApplierPassiveSkillModel)
};

/// The unit dances, and explodes when the time is up or its health.
struct DancePassiveSkillModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    std::vector<AnimatorTriggerInfo> danceAnimations;  // one of them; at least one
    GameObjectAssetId musicNoteEffect;                 // above its head
    EffectSelector despawnEffect;

    DESCRIBED(DancePassiveSkillModel)
};

}  // namespace game
