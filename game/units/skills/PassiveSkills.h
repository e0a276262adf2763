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

// The models of passive skills. AddAttributesModel has its own header.

/// Changes the stats of one active skill, or of all. Additions are applied before multiplications.
struct SetSkillStatsPassiveSkillModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    const ActiveSkillModel* modifiedSkill = nullptr;  // nullptr: applies to all
    bool applyToAllSkills = false;
    std::vector<StatOperationModel> operations;

    DESCRIBED(SetSkillStatsPassiveSkillModel)
};

/// Flags.
enum class InvulnerabilityTriggerType : std::uint8_t { Respawn = 1, Ragdolled = 2 };
DESCRIBE_ENUM(InvulnerabilityTriggerType, Respawn, Ragdolled)
enum class InvulnerabilityEffectAnimation : std::uint8_t { Blink = 1 };
DESCRIBE_ENUM(InvulnerabilityEffectAnimation, Blink)

/// Makes the unit invulnerable for a while after it has respawned or become a ragdoll.
struct InvulnerabilityApplierPassiveSkillModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    float invulnerabilityDuration = 0;  // s
    bool canBeReapplied = false;        // if it happens again meanwhile, the time restarts
    InvulnerabilityTriggerType triggerType{};
    InvulnerabilityEffectAnimation invulnerabilityEffect{};

    DESCRIBED(InvulnerabilityApplierPassiveSkillModel)
};

/// The unit dances, and explodes when its time or its health runs out.
struct DancePassiveSkillModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    std::vector<AnimatorTriggerInfo> danceAnimations;  // one is picked; at least one
    GameObjectAssetId musicNoteEffect;                 // above its head
    EffectSelector despawnEffect;

    DESCRIBED(DancePassiveSkillModel)
};

}  // namespace game
