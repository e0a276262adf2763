/*
 * Looks up gadget skills by id and lists the skills of a gadget. Single lookups go to the config's
 * own methods, while the listing scans the whole skill set.
 */
#include "game/Velmora/Common/Metagame/Configuration/GadgetSkillConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/SkillConfig.h"

namespace game {

BINDING(GadgetSkillConfiguration) { builder.BindInterfacesTo<GadgetSkillConfiguration>(); }

const SkillConfigBase* GadgetSkillConfiguration::TryGetSkillConfig(SkillId skillId) const {
    return Config().TryGetGadgetSkillConfig(skillId);
}
const SkillConfigBase& GadgetSkillConfiguration::GetSkillConfig(SkillId skillId) const {
    return Config().GetGadgetSkillConfig(skillId);
}

// Hidden skills are not filtered here, so a skill left out of GetAllSkills still resolves to its
// gadget.
GadgetId GadgetSkillConfiguration::GetGadget(SkillId skillId) const {
    return Config().GetGadgetSkillConfig(skillId).GadgetId;
}

std::vector<SkillId> GadgetSkillConfiguration::GetAllSkills(GadgetId gadgetId) const {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    std::vector<SkillId> skills;
    // Skills keep the order of the set. A gadget without visible skills gives an empty vector.
    for (const GadgetSkillConfig& skill : *Config().GadgetSkillSet) {
        if (!skill.IsHidden && skill.GadgetId == gadgetId) skills.push_back(skill.Id);
    }
    return skills;
}

}  // namespace game
