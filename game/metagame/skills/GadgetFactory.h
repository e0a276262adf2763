/*
 * Declares the factory that GadgetSet uses to test ids, to wrap stored states and to create new
 * gadgets.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/skills/IGadgetFactory.h"

namespace game {
using namespace engine;

class IGadgetConfiguration;
class ISkillFactory;

class GadgetFactory final : public Implements<IGadgetFactory> {
public:
    GadgetFactory(ISkillFactory* skillFactory, IGadgetConfiguration* gadgetConfiguration);

    bool Knows(GadgetId gadgetId) const override;
    std::shared_ptr<Gadget> Create(GadgetId gadgetId) override;
    std::shared_ptr<Gadget> Create(const std::shared_ptr<GadgetState>& gadgetState) override;

private:
    // Gadgets receive pointers to both objects, so these must outlive the gadgets as well as the
    // factory.
    ISkillFactory& _skillFactory;
    IGadgetConfiguration& _gadgetConfiguration;
};

}  // namespace game
