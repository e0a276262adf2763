/*
 * Creates skills and keeps one for each id, for characters and gadgets alike. A request by id and
 * level is wrapped in a new state and passed to the overload for states, which either returns the
 * known skill or registers a new one. The configuration is chosen when the skill is first created.
 */
#include "game/metagame/skills/SkillFactory.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/metagame/skills/ICharacterSkillConfiguration.h"
#include "game/metagame/skills/IGadgetSkillConfiguration.h"
#include "game/metagame/skills/Skill.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

BINDING(SkillFactory) { builder.Bind<ISkillFactory, SkillFactory>(); }

SkillFactory::SkillFactory(ICharacterSkillConfiguration* characterSkillConfiguration,
                           IGadgetSkillConfiguration* gadgetSkillConfiguration)
    : _characterSkillConfiguration(AssertUtils::NotNull(characterSkillConfiguration, "characterSkillConfiguration")),
      _gadgetSkillConfiguration(AssertUtils::NotNull(gadgetSkillConfiguration, "gadgetSkillConfiguration")) {}

bool SkillFactory::Knows(SkillId skillId) const {
    // A skill in the cache is known without asking the configurations.
    return _allSkills.contains(skillId) || _characterSkillConfiguration.IsExists(skillId) ||
           _gadgetSkillConfiguration.IsExists(skillId);
}

std::shared_ptr<Skill> SkillFactory::Create(SkillId skillId, int level) {
    AssertUtils::NotEmpty(skillId, "skillId");
    return Create(std::make_shared<SkillState>(SkillState{skillId, level}));
}

std::shared_ptr<Skill> SkillFactory::Create(const std::shared_ptr<SkillState>& skillState) {
    AssertUtils::NotNull(skillState, "skillState");
    AssertUtils::NotEmpty(skillState->Id, "Id");
    if (auto known = _allSkills.find(skillState->Id); known != _allSkills.end()) {
        int& level = known->second->State()->Level;
        // The level can rise but not fall: a skill known at 2 stays at 2 when asked for at 0 and
        // becomes 3 when asked for at 3. The passed state is not kept in this case, so use the
        // state of the returned skill.
        level = std::max(level, skillState->Level);
        return known->second;
    }
    // The new skill shares the passed state, so later level changes show up there too.
    auto skill = std::make_shared<Skill>(skillState, &ConfigurationOf(skillState->Id));
    _allSkills.emplace(skillState->Id, skill);
    return skill;
}

void SkillFactory::Remove(SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    // Drops the factory's own pointer, and a skill still held elsewhere lives on.
    _allSkills.erase(skillId);
}

ISkillConfigurationBase& SkillFactory::ConfigurationOf(SkillId skillId) const {
    // Characters are asked first, which would decide the case of an id present in both.
    if (_characterSkillConfiguration.IsExists(skillId)) return _characterSkillConfiguration;
    if (_gadgetSkillConfiguration.IsExists(skillId)) return _gadgetSkillConfiguration;
    throw InvalidOperationError(Format("The skill with id {0} does not exists in game", *skillId.Value()));
}

}  // namespace game
