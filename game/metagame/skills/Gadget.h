/*
 * Declares a gadget as a thin wrapper: wrappers made over the same state share its data, so a
 * change through one shows in the others.
 */
#pragma once
#include "game/metagame/entities/IHasState.h"
#include "game/metagame/skills/SkillOwner.h"

namespace game {

class IGadgetConfiguration;
struct GadgetState;

/// An item of one character, with skills of its own.
class Gadget final : public SkillOwner, public IHasState<GadgetState> {
public:
    Gadget(std::shared_ptr<GadgetState> state, ISkillFactory* skillFactory, IGadgetConfiguration* gadgetConfiguration);

    GadgetId Id() const;
    GadgetFamilyId FamilyId() const;
    // Refers to the configuration's list, which may differ from the skills the gadget now holds.
    const std::vector<SkillId>& DefaultSkills() const;
    std::shared_ptr<Skill> FirstDefaultSkill() const;
    const std::shared_ptr<GadgetState>& State() const override { return _state; }

protected:
    std::vector<std::shared_ptr<SkillState>> AllSkillStates() const override;

private:
    std::shared_ptr<GadgetState> _state;
    IGadgetConfiguration& _gadgetConfiguration;
};

}  // namespace game
