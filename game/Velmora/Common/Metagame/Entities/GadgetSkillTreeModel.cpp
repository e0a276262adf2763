/*
 * Connects the skill tree logic to gadgets by asking the gadget skill configuration which skills
 * belong to which gadget.
 */
#include "game/Velmora/Common/Metagame/Entities/GadgetSkillTreeModel.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/IGadgetSkillConfiguration.h"

namespace game {

BINDING(GadgetSkillTreeModel) { builder.Bind<IGadgetSkillTreeModel, GadgetSkillTreeModel>(); }

// The null check runs in the base initializer, before the member dereferences the same pointer.
GadgetSkillTreeModel::GadgetSkillTreeModel(IGadgetSkillConfiguration* gadgetSkillConfiguration)
    : SkillTreeModelBase(AssertUtils::NotNull(gadgetSkillConfiguration, "gadgetSkillConfiguration")),
      _gadgetSkillConfiguration(*gadgetSkillConfiguration) {}

std::vector<SkillId> GadgetSkillTreeModel::GetAllSkillIds(const Gadget& gadget) const {
    return _gadgetSkillConfiguration.GetAllSkills(gadget.Id());
}
// Can be true for a hidden skill that GetAllSkillIds leaves out.
bool GadgetSkillTreeModel::Owns(const Gadget& gadget, SkillId skillId) const {
    return _gadgetSkillConfiguration.GetGadget(skillId) == gadget.Id();
}

}  // namespace game
