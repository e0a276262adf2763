/*
 * Adds the link between skills and characters to the common skill configuration, readable in both
 * directions.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/skills/ISkillConfigurationBase.h"

namespace game {

class ICharacterSkillConfiguration : public Extends<ISkillConfigurationBase> {
public:
    virtual CharacterId GetCharacter(SkillId skillId) const = 0;
    // The owner comes back through the reference parameter, leaving the return value to tell
    // success.
    virtual bool TryGetCharacter(SkillId skillId, CharacterId& characterId) const = 0;
    virtual std::vector<SkillId> GetAllSkills(CharacterId characterId) const = 0;
    virtual std::vector<SkillId> GetAllUltimates(CharacterId characterId) const = 0;
};

}  // namespace game
