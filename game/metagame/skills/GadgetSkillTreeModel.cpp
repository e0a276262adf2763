/*
 * Supplies the gadget-specific answers that the shared tree algorithm asks for, both taken from
 * the skill configuration by gadget id.
 */
#include "game/metagame/skills/GadgetSkillTreeModel.h"

#include "game/common/Binding.h"
#include "game/metagame/skills/IGadgetSkillConfiguration.h"

namespace game {

BINDING(GadgetSkillTreeModel) { builder.Bind<IGadgetSkillTreeModel, GadgetSkillTreeModel>(); }

GadgetSkillTreeModel::GadgetSkillTreeModel(IGadgetSkillConfiguration* gadgetSkillConfiguration)
    : SkillTreeModelBase(AssertUtils::NotNull(gadgetSkillConfiguration, "gadgetSkillConfiguration")),
      _gadgetSkillConfiguration(*gadgetSkillConfiguration) {}

std::vector<SkillId> GadgetSkillTreeModel::GetAllSkillIds(const Gadget& gadget) const {
    return _gadgetSkillConfiguration.GetAllSkills(gadget.Id());
}
// Tells where the skill belongs, not whether the gadget has obtained it.
bool GadgetSkillTreeModel::Owns(const Gadget& gadget, SkillId skillId) const {
    return _gadgetSkillConfiguration.GetGadget(skillId) == gadget.Id();
}

}  // namespace game
