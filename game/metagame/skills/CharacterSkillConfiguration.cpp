/*
 * Answers questions about character skills from the game config: which character a skill belongs
 * to and which skills a character has. Lists leave out hidden skills, while lookups by skill id
 * don't look at that flag.
 */
#include "game/metagame/skills/CharacterSkillConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/skills/SkillConfig.h"

namespace game {

BINDING(CharacterSkillConfiguration) { builder.BindInterfacesTo<CharacterSkillConfiguration>(); }

const SkillConfigBase* CharacterSkillConfiguration::TryGetSkillConfig(SkillId skillId) const {
    return Config().TryGetCharacterSkillConfig(skillId);
}
const SkillConfigBase& CharacterSkillConfiguration::GetSkillConfig(SkillId skillId) const {
    return Config().GetCharacterSkillConfig(skillId);
}

CharacterId CharacterSkillConfiguration::GetCharacter(SkillId skillId) const {
    return Config().GetCharacterSkillConfig(skillId).CharacterId;
}

// Returns false both for an unknown skill and for one whose config names no character; in either
// case characterId is overwritten with an empty id.
bool CharacterSkillConfiguration::TryGetCharacter(SkillId skillId, CharacterId& characterId) const {
    const CharacterSkillConfig* skill = Config().TryGetCharacterSkillConfig(skillId);
    characterId = skill == nullptr ? CharacterId{} : skill->CharacterId;
    return characterId != CharacterId{};
}

// Scans the whole skill set and keeps config order.
std::vector<SkillId> CharacterSkillConfiguration::GetAllSkills(CharacterId characterId) const {
    AssertUtils::NotEmpty(characterId, "characterId");
    std::vector<SkillId> skills;
    for (const CharacterSkillConfig& skill : *Config().CharacterSkillSet) {
        if (!skill.IsHidden && skill.CharacterId == characterId) skills.push_back(skill.Id);
    }
    return skills;
}

// Filters GetAllSkills, so a hidden ultimate is left out too: with a hidden ultimate A, a visible
// ultimate B and a plain C, only B is returned.
std::vector<SkillId> CharacterSkillConfiguration::GetAllUltimates(CharacterId characterId) const {
    std::vector<SkillId> ultimates;
    for (SkillId skill : GetAllSkills(characterId)) {
        if (Config().GetCharacterSkillConfig(skill).IsUltimate) ultimates.push_back(skill);
    }
    return ultimates;
}

}  // namespace game
