/*
 * Tells whether a character skill is obtained or can be obtained, lists unlocked skills and clears
 * temporary ones. It first finds the character for a skill, then leaves the tree rules to the
 * skill tree model and the payment check to the price model. Only the clearing of temporary skills
 * saves the game state here.
 */
#include "game/metagame/skills/CharacterSkillService.h"

#include "game/common/Binding.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/money/IPriceModel.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/skills/ICharacterSkillTreeModel.h"
#include "game/metagame/skills/Skill.h"

namespace game {

BINDING(CharacterSkillService) { builder.Bind<ICharacterSkillService, CharacterSkillService>(); }

CharacterSkillService::CharacterSkillService(IGameStateStorage* gameStateStorage, ICharacterProvider* characterProvider,
                                             ICharacterSkillTreeModel* characterSkillTreeModel, IPriceModel* priceModel)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _characterProvider(AssertUtils::NotNull(characterProvider, "characterProvider")),
      _characterSkillTreeModel(AssertUtils::NotNull(characterSkillTreeModel, "characterSkillTreeModel")),
      _priceModel(AssertUtils::NotNull(priceModel, "priceModel")) {}

// A skill for which no character is found counts as not obtained, rather than as an error.
bool CharacterSkillService::IsObtained(SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    std::shared_ptr<Character> character = _characterProvider.Find(skillId);
    return character != nullptr && character->HasSkill(skillId);
}

bool CharacterSkillService::CanObtain(SkillId skillId) { return CanObtain(skillId, true); }

// The tree rules are checked before the price. With checkPrice false the method stops there, so
// FindOrCreateNotObtainedSkill isn't called and an unaffordable skill can still give true.
bool CharacterSkillService::CanObtain(SkillId skillId, bool checkPrice) {
    AssertUtils::NotEmpty(skillId, "skillId");
    std::shared_ptr<Character> character = _characterProvider.Find(skillId);
    if (character == nullptr || !_characterSkillTreeModel.CanObtainSkill(*character, skillId)) return false;
    return !checkPrice || _priceModel.CanPayPrice(Game(_gameStateStorage.Get()).Inventory(),
                                                  *character->FindOrCreateNotObtainedSkill(skillId)->LevelUpPrice());
}

void CharacterSkillService::RemoveAllTemporary() {
    for (const auto& character : _characterProvider.GetObtained()) {
        for (const auto& skill : character->TemporarySkills()) character->RemoveTemporarySkill(skill->Id());
    }
    // Saves once after all characters are done, even if there was nothing to remove.
    _gameStateStorage.Save();
}

// Uses Get and dereferences its result, so unlike the queries above it has no quiet answer for a
// missing character.
std::vector<std::shared_ptr<Skill>> CharacterSkillService::GetUnlockedSkills(CharacterId characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
    return _characterSkillTreeModel.GetUnlockedSkills(*_characterProvider.Get(characterId));
}

}  // namespace game
