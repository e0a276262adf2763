/*
 * Declares gadget lookup across characters, for callers that have an id but not the owner.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/skills/IGadgetProvider.h"

namespace game {
using namespace engine;

class ICharacterProvider;
class IGadgetSkillConfiguration;

class GadgetProvider final : public Implements<IGadgetProvider> {
public:
    GadgetProvider(ICharacterProvider* characterProvider, IGadgetSkillConfiguration* gadgetSkillConfiguration);

    std::shared_ptr<Gadget> Find(GadgetId gadgetId) override;
    // Overloaded on the id type, so the static type of the argument selects the lookup.
    std::shared_ptr<Gadget> Find(SkillId skillId) override;

private:
    ICharacterProvider& _characterProvider;
    IGadgetSkillConfiguration& _gadgetSkillConfiguration;
};

}  // namespace game
