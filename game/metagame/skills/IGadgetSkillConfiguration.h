/*
 * Adds the link between skills and gadgets to the common skill configuration, in both directions.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/skills/ISkillConfigurationBase.h"

namespace game {

class IGadgetSkillConfiguration : public Extends<ISkillConfigurationBase> {
public:
    virtual GadgetId GetGadget(SkillId skillId) const = 0;
    virtual std::vector<SkillId> GetAllSkills(GadgetId gadgetId) const = 0;
};

}  // namespace game
