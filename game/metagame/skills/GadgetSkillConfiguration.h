/*
 * Declares the gadget counterpart of CharacterSkillConfiguration, with the same base but a
 * different skill set behind it.
 */
#pragma once
#include "game/metagame/skills/IGadgetSkillConfiguration.h"
#include "game/metagame/skills/SkillConfigurationBase.h"

namespace game {

class GadgetSkillConfiguration final : public Implements<IGadgetSkillConfiguration>, public SkillConfigurationBase {
public:
    explicit GadgetSkillConfiguration(IGameConfigProvider* gameConfigProvider)
        : SkillConfigurationBase(gameConfigProvider) {}

    GadgetId GetGadget(SkillId skillId) const override;
    std::vector<SkillId> GetAllSkills(GadgetId gadgetId) const override;

private:
    // Private here, so these lookups are reached through a base type and not through this class.
    const SkillConfigBase* TryGetSkillConfig(SkillId skillId) const override;
    const SkillConfigBase& GetSkillConfig(SkillId skillId) const override;
};

}  // namespace game
