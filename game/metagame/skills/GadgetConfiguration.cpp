/*
 * Reads a gadget's family, owning character and default skills from its config entry, and tells
 * whether such an entry exists.
 */
#include "game/metagame/skills/GadgetConfiguration.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/skills/SkillConfig.h"

namespace game {

BINDING(GadgetConfiguration) { builder.BindInterfacesTo<GadgetConfiguration>(); }

// Searches the items one by one and needs no entry to be there, so GadgetFactory::Knows uses it to
// filter out unknown ids.
bool GadgetConfiguration::IsExists(GadgetId gadgetId) const {
    const auto& gadgets = Config().GadgetSet->Items;
    return std::ranges::find(gadgets, gadgetId, &GadgetConfig::Id) != gadgets.end();
}
GadgetFamilyId GadgetConfiguration::GetFamily(GadgetId gadgetId) const {
    return Config().GetGadgetConfig(gadgetId).FamilyId;
}
CharacterId GadgetConfiguration::GetCharacter(GadgetId gadgetId) const {
    return Config().GetGadgetConfig(gadgetId).CharacterId;
}
// Returns a reference into the config data, valid only while that data lives.
const std::vector<SkillId>& GadgetConfiguration::GetDefaultSkills(GadgetId gadgetId) const {
    return Config().GetGadgetConfig(gadgetId).DefaultSkills;
}

}  // namespace game
