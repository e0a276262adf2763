/*
 * Fits the shared skill tree to gadgets by overriding its three hooks, while the public queries
 * are inherited.
 */
#pragma once
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/IGadgetSkillTreeModel.h"
#include "game/metagame/skills/SkillTreeModelBase.h"

namespace game {

class IGadgetSkillConfiguration;

class GadgetSkillTreeModel final : public SkillTreeModelBase<Gadget, IGadgetSkillTreeModel> {
public:
    explicit GadgetSkillTreeModel(IGadgetSkillConfiguration* gadgetSkillConfiguration);

private:
    std::vector<SkillId> GetAllSkillIds(const Gadget& gadget) const override;
    bool Owns(const Gadget& gadget, SkillId skillId) const override;
    // A gadget has no opening condition of its own, so its root skills count as unlocked from the
    // start.
    bool IsOpen(const Gadget&) const override { return true; }

    IGadgetSkillConfiguration& _gadgetSkillConfiguration;
};

}  // namespace game
