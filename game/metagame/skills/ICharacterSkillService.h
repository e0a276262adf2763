/*
 * Extends the common skill checks with a character's unlocked skills and with a removal of
 * temporary skills that changes the save.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/container/Implements.h"
#include "game/metagame/skills/ISkillServiceBase.h"

namespace game {
using namespace engine;

class Skill;
struct CharacterId;

class ICharacterSkillService : public Extends<ISkillServiceBase> {
public:
    virtual void RemoveAllTemporary() = 0;  // saves
    virtual std::vector<std::shared_ptr<Skill>> GetUnlockedSkills(CharacterId characterId) = 0;
};

}  // namespace game
