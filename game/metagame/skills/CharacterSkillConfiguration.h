/*
 * Declares the character side of the skill configuration, adding owner and list queries to what
 * SkillConfigurationBase offers.
 */
#pragma once
#include "game/metagame/skills/ICharacterSkillConfiguration.h"
#include "game/metagame/skills/SkillConfigurationBase.h"

namespace game {

class CharacterSkillConfiguration final : public Implements<ICharacterSkillConfiguration>,
                                          public SkillConfigurationBase {
public:
    explicit CharacterSkillConfiguration(IGameConfigProvider* gameConfigProvider)
        : SkillConfigurationBase(gameConfigProvider) {}

    CharacterId GetCharacter(SkillId skillId) const override;
    bool TryGetCharacter(SkillId skillId, CharacterId& characterId) const override;
    std::vector<SkillId> GetAllSkills(CharacterId characterId) const override;
    std::vector<SkillId> GetAllUltimates(CharacterId characterId) const override;

private:
    // These overrides point the shared base at the character skill set; GadgetSkillConfiguration
    // does the same for gadget skills. The first may return nullptr, the second returns a
    // reference.
    const SkillConfigBase* TryGetSkillConfig(SkillId skillId) const override;
    const SkillConfigBase& GetSkillConfig(SkillId skillId) const override;
};

}  // namespace game
