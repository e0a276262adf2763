/*
 * Declares the factory that keeps a single skill per id, so that its users share one level. The
 * two configurations are referenced, not owned, and must outlive it.
 */
#pragma once
#include <unordered_map>

#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/metagame/skills/ISkillFactory.h"

namespace game {

class ICharacterSkillConfiguration;
class IGadgetSkillConfiguration;
class ISkillConfigurationBase;

class SkillFactory final : public Implements<ISkillFactory> {
public:
    SkillFactory(ICharacterSkillConfiguration* characterSkillConfiguration,
                 IGadgetSkillConfiguration* gadgetSkillConfiguration);

    bool Knows(SkillId skillId) const override;
    // Level 0 is a lower bound: if the id is already known at a higher level, that skill comes
    // back as it is.
    std::shared_ptr<Skill> CreateNotObtained(SkillId skillId) override { return Create(skillId, 0); }
    std::shared_ptr<Skill> Create(SkillId skillId, int level) override;
    std::shared_ptr<Skill> Create(const std::shared_ptr<SkillState>& skillState) override;
    void Remove(SkillId skillId) override;

private:
    ISkillConfigurationBase& ConfigurationOf(SkillId skillId) const;

    ICharacterSkillConfiguration& _characterSkillConfiguration;
    IGadgetSkillConfiguration& _gadgetSkillConfiguration;
    // Keeps the skills alive until Remove, even when nobody else holds them.
    std::unordered_map<SkillId, std::shared_ptr<Skill>> _allSkills;
};

}  // namespace game
