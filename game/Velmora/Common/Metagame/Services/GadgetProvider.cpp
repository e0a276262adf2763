/*
 * Finds the gadget entity for a gadget id or a skill id. A skill id is first turned into its
 * gadget's id by the configuration, then both take the same path: the character provider finds the
 * owner, and the owner's gadget set finds the gadget. Callers must be ready for null.
 */
#include "game/Velmora/Common/Metagame/Services/GadgetProvider.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/IGadgetSkillConfiguration.h"
#include "game/Velmora/Common/Metagame/Entities/Character.h"
#include "game/Velmora/Common/Metagame/Entities/Gadget.h"
#include "game/Velmora/Common/Metagame/Services/ICharacterProvider.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(GadgetProvider) { builder.Bind<IGadgetProvider, GadgetProvider>(); }

GadgetProvider::GadgetProvider(ICharacterProvider* characterProvider,
                               IGadgetSkillConfiguration* gadgetSkillConfiguration)
    : _characterProvider(AssertUtils::NotNull(characterProvider, "characterProvider")),
      _gadgetSkillConfiguration(AssertUtils::NotNull(gadgetSkillConfiguration, "gadgetSkillConfiguration")) {}

std::shared_ptr<Gadget> GadgetProvider::Find(GadgetId gadgetId) {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    std::shared_ptr<Character> owner = _characterProvider.Find(gadgetId);
    // Null when there is no such owner.
    return owner == nullptr ? nullptr : owner->GadgetSet().FindGadget(gadgetId);
}

std::shared_ptr<Gadget> GadgetProvider::Find(SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    // Checked before GetGadget, so a skill that the configuration lacks gives null.
    if (!_gadgetSkillConfiguration.IsExists(skillId)) return nullptr;
    return Find(_gadgetSkillConfiguration.GetGadget(skillId));
}

}  // namespace game
