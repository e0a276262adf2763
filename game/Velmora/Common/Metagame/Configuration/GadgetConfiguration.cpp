/*
 * Resolves gadget ids to single properties of their config entries. Each getter repeats the lookup
 * through GetGadgetConfig, so nothing is cached between calls.
 */
#include "game/Velmora/Common/Metagame/Configuration/GadgetConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/SkillConfig.h"

namespace game {

BINDING(GadgetConfiguration) { builder.BindInterfacesTo<GadgetConfiguration>(); }

GadgetFamilyId GadgetConfiguration::GetFamily(GadgetId gadgetId) const {
    return Config().GetGadgetConfig(gadgetId).FamilyId;
}
CharacterId GadgetConfiguration::GetCharacter(GadgetId gadgetId) const {
    return Config().GetGadgetConfig(gadgetId).CharacterId;
}
// Returns the list by reference from the config entry; copy it if it must outlive the config.
const std::vector<SkillId>& GadgetConfiguration::GetDefaultSkills(GadgetId gadgetId) const {
    return Config().GetGadgetConfig(gadgetId).DefaultSkills;
}

}  // namespace game
