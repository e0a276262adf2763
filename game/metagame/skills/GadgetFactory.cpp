/*
 * Makes gadgets in two ways: from an id, with a new state and the default skills, or around an
 * existing state, which is left as it is.
 */
#include "game/metagame/skills/GadgetFactory.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/IGadgetConfiguration.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

BINDING(GadgetFactory) { builder.Bind<IGadgetFactory, GadgetFactory>(); }

GadgetFactory::GadgetFactory(ISkillFactory* skillFactory, IGadgetConfiguration* gadgetConfiguration)
    : _skillFactory(AssertUtils::NotNull(skillFactory, "skillFactory")),
      _gadgetConfiguration(AssertUtils::NotNull(gadgetConfiguration, "gadgetConfiguration")) {}

bool GadgetFactory::Knows(GadgetId gadgetId) const { return _gadgetConfiguration.IsExists(gadgetId); }

std::shared_ptr<Gadget> GadgetFactory::Create(GadgetId gadgetId) {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    auto state = std::make_shared<GadgetState>();
    // The id must be set before DefaultSkills() is read below, because the gadget looks up its
    // defaults by the id in its state.
    state->Id = gadgetId;
    std::shared_ptr<Gadget> gadget = Create(state);
    for (SkillId skillId : gadget->DefaultSkills()) gadget->AddSkill(skillId, 1);
    // The new state belongs to no gadget set yet; GadgetSet::AddGadget stores it.
    return gadget;
}

// Shares the given state instead of copying it.
std::shared_ptr<Gadget> GadgetFactory::Create(const std::shared_ptr<GadgetState>& gadgetState) {
    AssertUtils::NotNull(gadgetState, "gadgetState");
    return std::make_shared<Gadget>(gadgetState, &_skillFactory, &_gadgetConfiguration);
}

}  // namespace game
