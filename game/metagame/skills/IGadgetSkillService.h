/*
 * Extends the common skill checks with the list of skills unlocked for one gadget.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/container/Implements.h"
#include "game/metagame/skills/ISkillServiceBase.h"

namespace game {
using namespace engine;

class Skill;
struct GadgetId;

class IGadgetSkillService : public Extends<ISkillServiceBase> {
public:
    virtual std::vector<std::shared_ptr<Skill>> GetUnlockedSkills(GadgetId gadgetId) = 0;
};

}  // namespace game
