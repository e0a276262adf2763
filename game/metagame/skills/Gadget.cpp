/*
 * Wraps a GadgetState as an object with skills. The id and the skill states come from the state,
 * the family and the default skills from the configuration under that id.
 */
#include "game/metagame/skills/Gadget.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/skills/IGadgetConfiguration.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

Gadget::Gadget(std::shared_ptr<GadgetState> state, ISkillFactory* skillFactory,
               IGadgetConfiguration* gadgetConfiguration)
    : SkillOwner(state, skillFactory),
      _state(std::move(state)),
      _gadgetConfiguration(AssertUtils::NotNull(gadgetConfiguration, "gadgetConfiguration")) {}

GadgetId Gadget::Id() const { return _state->Id; }
GadgetFamilyId Gadget::FamilyId() const { return _gadgetConfiguration.GetFamily(Id()); }
const std::vector<SkillId>& Gadget::DefaultSkills() const { return _gadgetConfiguration.GetDefaultSkills(Id()); }
// Throws when the configuration lists no default skills, since front() on an empty vector is
// undefined.
std::shared_ptr<Skill> Gadget::FirstDefaultSkill() const {
    if (DefaultSkills().empty()) throw InvalidOperationError("Sequence contains no elements");
    return FindSkill(DefaultSkills().front());
}
// Returns a new vector, but its pointers still lead to the live skill states.
std::vector<std::shared_ptr<SkillState>> Gadget::AllSkillStates() const { return _state->Skills; }

}  // namespace game
