/*
 * Finds an obtained gadget by its own id or by the id of one of its skills. Both ways end in the
 * gadget set of the owning character, and nullptr means that nothing was found.
 */
#include "game/metagame/skills/GadgetProvider.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/IGadgetSkillConfiguration.h"

namespace game {

BINDING(GadgetProvider) { builder.Bind<IGadgetProvider, GadgetProvider>(); }

GadgetProvider::GadgetProvider(ICharacterProvider* characterProvider,
                               IGadgetSkillConfiguration* gadgetSkillConfiguration)
    : _characterProvider(AssertUtils::NotNull(characterProvider, "characterProvider")),
      _gadgetSkillConfiguration(AssertUtils::NotNull(gadgetSkillConfiguration, "gadgetSkillConfiguration")) {}

// Gives nullptr when no owner is found, and also when the owner's set lacks the gadget.
std::shared_ptr<Gadget> GadgetProvider::Find(GadgetId gadgetId) {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    std::shared_ptr<Character> owner = _characterProvider.Find(gadgetId);
    return owner == nullptr ? nullptr : owner->GadgetSet().FindGadget(gadgetId);
}

// Maps the skill to its gadget through the config, without checking that the gadget holds that
// skill now. The IsExists test comes first, so an unknown skill gives nullptr.
std::shared_ptr<Gadget> GadgetProvider::Find(SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    if (!_gadgetSkillConfiguration.IsExists(skillId)) return nullptr;
    return Find(_gadgetSkillConfiguration.GetGadget(skillId));
}

}  // namespace game
