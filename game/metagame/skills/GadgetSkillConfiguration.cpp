/*
 * Answers which gadget a skill belongs to and which skills a gadget has, using the gadget skill
 * set of the game config.
 */
#include "game/metagame/skills/GadgetSkillConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/skills/SkillConfig.h"

namespace game {

BINDING(GadgetSkillConfiguration) { builder.BindInterfacesTo<GadgetSkillConfiguration>(); }

// May return nullptr, so a caller can test for a skill without needing its entry.
const SkillConfigBase* GadgetSkillConfiguration::TryGetSkillConfig(SkillId skillId) const {
    return Config().TryGetGadgetSkillConfig(skillId);
}
const SkillConfigBase& GadgetSkillConfiguration::GetSkillConfig(SkillId skillId) const {
    return Config().GetGadgetSkillConfig(skillId);
}

GadgetId GadgetSkillConfiguration::GetGadget(SkillId skillId) const {
    return Config().GetGadgetSkillConfig(skillId).GadgetId;
}

// Lists in config order and leaves out hidden skills; a gadget with no visible skills gives an
// empty list.
std::vector<SkillId> GadgetSkillConfiguration::GetAllSkills(GadgetId gadgetId) const {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    std::vector<SkillId> skills;
    for (const GadgetSkillConfig& skill : *Config().GadgetSkillSet) {
        if (!skill.IsHidden && skill.GadgetId == gadgetId) skills.push_back(skill.Id);
    }
    return skills;
}

}  // namespace game
