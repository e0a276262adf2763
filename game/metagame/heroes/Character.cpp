/*
 * Combines a hero's saved record with the hero's configuration, and changes the record in place.
 * Prices, stats and the highest level are looked up by id and level on each call, so only the
 * record carries progress. Skills come in two lists, permanent and lent; adding a permanent skill
 * clears the lent entry with the same id, and AllSkillStates joins the lists for the SkillOwner
 * base.
 */
#include "game/metagame/heroes/Character.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"
#include "game/metagame/heroes/ICharacterSkinFactory.h"
#include "game/metagame/skills/ISkillFactory.h"
#include "game/metagame/skills/Skill.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

// The order matters. The base gets state before it is moved from, and the parameter is empty
// afterwards, so the gadget and skin sets read _state instead. That works because _state is
// declared before them.
Character::Character(std::shared_ptr<CharacterState> state, ISkillFactory* skillFactory,
                     ICharacterSkinFactory* characterSkinFactory, ICharacterConfiguration* characterConfiguration,
                     IGadgetFactory* gadgetFactory)
    : SkillOwner(state, skillFactory),
      _state(std::move(state)),
      _skillFactory(*skillFactory),
      _characterSkinFactory(AssertUtils::NotNull(characterSkinFactory, "characterSkinFactory")),
      _characterConfiguration(AssertUtils::NotNull(characterConfiguration, "characterConfiguration")),
      _gadgetSet({_state, &_state->GadgetSet}, gadgetFactory),
      _skinSet({_state, &_state->SkinSet}, characterSkinFactory) {}

CharacterId Character::Id() const { return _state->Id; }
int Character::Level() const { return _state->Level; }
int Character::MaxLevel() const { return _characterConfiguration.GetMaxLevel(Id()); }
float Character::BaseDamage() const { return _characterConfiguration.GetBaseDamage(Id()); }
const std::vector<VideoClipAssetId>& Character::PreviewVideo() const {
    return _characterConfiguration.GetPreviewVideos(Id());
}
// The highest level has no next step, so it gets a zero price without a configuration lookup.
std::shared_ptr<IPrice> Character::LevelUpPrice() const {
    return HasMaxLevel() ? ResourcePrice::Zero() : _characterConfiguration.GetLevelUpPrice(Id(), Level());
}
// Only the upper end is limited: with a highest level of 10, asking for 12 gives the stats of 10.
// Lower values are looked up as they are, so level 0 needs an entry of its own.
const std::vector<Stat>& Character::GetStats(int level) const {
    return _characterConfiguration.GetStats(Id(), std::min(level, MaxLevel()));
}

std::vector<std::shared_ptr<Skill>> Character::TemporarySkills() const {
    std::vector<std::shared_ptr<Skill>> skills;
    for (const auto& state : _state->TemporarySkills) {
        // A saved skill that the factory doesn't know is left out of the result but stays in the
        // record.
        if (_skillFactory.Knows(state->Id)) skills.push_back(_skillFactory.Create(state));
    }
    return skills;
}

// Starts from the ids already owned and adds each id it returns, so a skin listed twice appears
// once. With A owned and A, B, B, C configured, the result is B, C in configuration order.
std::vector<std::shared_ptr<CharacterSkin>> Character::GetNotObtainedSkins() const {
    std::vector<std::shared_ptr<CharacterSkin>> skins;
    std::vector<CharacterSkinId> known;
    for (const auto& skin : _state->SkinSet.Skins) known.push_back(skin->Id);
    for (CharacterSkinId skinId : _characterConfiguration.GetAllSkins(Id())) {
        if (std::find(known.begin(), known.end(), skinId) != known.end()) continue;
        known.push_back(skinId);
        skins.push_back(_characterSkinFactory.Create(skinId));
    }
    return skins;
}

// Checks only the level limit. Going from level 0 to 1 is what makes the hero obtained.
void Character::LevelUp() {
    if (HasMaxLevel()) throw InvalidOperationError("The character can't level up now");
    ++_state->Level;
}

// The permanent skill is added first and the lent entry dropped after it, so AllSkillStates
// doesn't list the skill twice. Unlike RemoveTemporarySkill, this doesn't call Remove on the
// factory, as the hero keeps the skill.
std::shared_ptr<Skill> Character::AddSkill(SkillId skillId, int level) {
    std::shared_ptr<Skill> skill = SkillOwner::AddSkill(skillId, level);
    std::erase_if(_state->TemporarySkills, [&](const auto& state) { return state->Id == skillId; });
    return skill;
}

void Character::AddTemporarySkill(SkillId skillId, int level) {
    // Does nothing if the hero already has the skill, so the level of an existing one isn't
    // changed. The created skill serves only to obtain its state, which is what gets saved.
    if (!HasSkill(skillId)) _state->TemporarySkills.push_back(_skillFactory.Create(skillId, level)->State());
}

void Character::RemoveTemporarySkill(SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    std::erase_if(_state->TemporarySkills, [&](const auto& state) { return state->Id == skillId; });
    // Called whether or not the hero had the skill on loan.
    _skillFactory.Remove(skillId);
}

// Returns a new list that shares the state objects: changing a state changes the saved record, but
// adding to the list doesn't. Permanent skills come first.
std::vector<std::shared_ptr<SkillState>> Character::AllSkillStates() const {
    std::vector<std::shared_ptr<SkillState>> states = _state->Skills;
    states.insert(states.end(), _state->TemporarySkills.begin(), _state->TemporarySkills.end());
    return states;
}

}  // namespace game
