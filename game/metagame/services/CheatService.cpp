/*
 * Lets cheats grant and take away the skills and skins of the selected character. Unlocking builds
 * content and sends it through the content service, while locking edits the saved state of the
 * selected character directly. Both ways end in a Save once there is something to store. Skills
 * also have objects in the skill factory, so locking one must remove it there as well as from the
 * state.
 */
#include "game/metagame/services/CheatService.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"
#include "game/metagame/skills/ICharacterSkillConfiguration.h"
#include "game/metagame/skills/ISkillFactory.h"

namespace game {

BINDING(CheatService) { builder.Bind<ICheatService, CheatService>(); }

CheatService::CheatService(IGameStateStorage* gameStateStorage, IContentService* contentService,
                           ISkillFactory* skillFactory, ICharacterConfiguration* characterConfiguration,
                           ICharacterSkillConfiguration* characterSkillConfiguration)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _contentService(AssertUtils::NotNull(contentService, "contentService")),
      _skillFactory(*skillFactory),
      _characterConfiguration(AssertUtils::NotNull(characterConfiguration, "characterConfiguration")),
      _characterSkillConfiguration(AssertUtils::NotNull(characterSkillConfiguration, "characterSkillConfiguration")) {}

CharacterId CheatService::SelectedId() const { return _gameStateStorage.Get()->CharacterSet.SelectedCharacter; }

// Finds the state whose id is the selected one and throws if there is none, so callers may use the
// reference unchecked.
CharacterState& CheatService::Selected() const {
    for (const auto& character : _gameStateStorage.Get()->CharacterSet.Characters) {
        if (character->Id == SelectedId()) return *character;
    }
    throw InvalidOperationError("Sequence contains no matching element");
}

// Wraps a single content in a list so that both forms share one path. The null check comes first,
// before the content is handed on.
void CheatService::ApplyContent(const std::shared_ptr<IContent>& content) {
    AssertUtils::NotNull(content, "content");
    ApplyContent(std::vector{content});
}

// Marks the change as a cheat in the resource flow and saves once for the whole list.
void CheatService::ApplyContent(const std::vector<std::shared_ptr<IContent>>& contents) {
    Game game(_gameStateStorage.Get());
    _contentService.ApplyContent(game, contents, {ResourceFlowEvent::Cheat, ""});
    _gameStateStorage.Save(game.State());
}

void CheatService::UnlockCharacterSkill(SkillId skillId) { ApplyContent(std::make_shared<SkillContent>(skillId, 1)); }

void CheatService::LockCharacterSkill(SkillId skillId) {
    // The erase count tells whether the skill was there. If not, the factory and the save are left
    // alone.
    if (std::erase_if(Selected().Skills, [&](const auto& skill) { return skill->Id == skillId; }) == 0) return;
    _skillFactory.Remove(skillId);
    _gameStateStorage.Save();
}

// Collects the contents first so that they are applied in one call with one Save.
void CheatService::UnlockAllCharacterSkills() {
    std::vector<std::shared_ptr<IContent>> contents;
    for (SkillId skillId : _characterSkillConfiguration.GetAllSkills(SelectedId())) {
        contents.push_back(std::make_shared<SkillContent>(skillId, 1));
    }
    ApplyContent(contents);
}

void CheatService::LockAllCharacterSkills() {
    CharacterState& character = Selected();
    // Must run before the clear below, which drops the ids that the factory needs.
    for (const auto& skill : character.Skills) _skillFactory.Remove(skill->Id);
    character.Skills.clear();
    _gameStateStorage.Save();
}

void CheatService::UnlockCharacterSkin(CharacterSkinId characterSkinId) {
    ApplyContent(std::make_shared<CharacterSkinContent>(characterSkinId));
}

// The default skin cannot be locked, so the character has something to fall back on. A skin that
// is not owned changes nothing and does not save.
void CheatService::LockCharacterSkin(CharacterSkinId characterSkinId) {
    CharacterSkinId standard = _characterConfiguration.GetDefaultSkin(SelectedId());
    if (characterSkinId == standard) return;
    CharacterSkinSetState& skins = Selected().SkinSet;
    if (std::erase_if(skins.Skins, [&](const auto& skin) { return skin->Id == characterSkinId; }) == 0) return;
    // Without this, the selection would still name a skin that was just removed.
    if (skins.SelectedSkin == characterSkinId) skins.SelectedSkin = standard;
    _gameStateStorage.Save();
}

void CheatService::UnlockAllCharacterSkins() {
    std::vector<std::shared_ptr<IContent>> contents;
    for (CharacterSkinId skinId : _characterConfiguration.GetAllSkins(SelectedId())) {
        contents.push_back(std::make_shared<CharacterSkinContent>(skinId));
    }
    ApplyContent(contents);
}

void CheatService::LockAllCharacterSkins() {
    CharacterSkinId standard = _characterConfiguration.GetDefaultSkin(SelectedId());
    CharacterSkinSetState& skins = Selected().SkinSet;
    // Removes every skin but the default. Unlike in LockCharacterSkin, the selection can then be
    // set without a check, as no other skin is left to select.
    std::erase_if(skins.Skins, [&](const auto& skin) { return skin->Id != standard; });
    skins.SelectedSkin = standard;
    _gameStateStorage.Save();
}

}  // namespace game
