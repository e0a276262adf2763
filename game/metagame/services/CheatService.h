/*
 * Lets testers grant content and change the skills and skins of the selected hero. Callers come in
 * through ICheatService, and the private helpers serve the methods that work on that hero. The
 * five collaborators arrive as pointers from the container and are kept as references, so they
 * must outlive the service and can't be replaced later.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/services/ICheatService.h"

namespace game {
using namespace engine;

class ICharacterConfiguration;
class ICharacterSkillConfiguration;
class IContentService;
class IGameStateStorage;
class ISkillFactory;
struct CharacterId;
struct CharacterState;

class CheatService final : public Implements<ICheatService> {
public:
    CheatService(IGameStateStorage* gameStateStorage, IContentService* contentService, ISkillFactory* skillFactory,
                 ICharacterConfiguration* characterConfiguration,
                 ICharacterSkillConfiguration* characterSkillConfiguration);

    void ApplyContent(const std::shared_ptr<IContent>& content) override;
    void ApplyContent(const std::vector<std::shared_ptr<IContent>>& contents) override;
    void UnlockCharacterSkill(SkillId skillId) override;
    void LockCharacterSkill(SkillId skillId) override;
    void UnlockAllCharacterSkills() override;
    void LockAllCharacterSkills() override;
    void UnlockCharacterSkin(CharacterSkinId characterSkinId) override;
    void LockCharacterSkin(CharacterSkinId characterSkinId) override;
    void UnlockAllCharacterSkins() override;
    void LockAllCharacterSkins() override;

private:
    CharacterId SelectedId() const;
    // A const method may hand out a writable state because the const doesn't reach through the
    // reference members.
    CharacterState& Selected() const;

    IGameStateStorage& _gameStateStorage;
    IContentService& _contentService;
    ISkillFactory& _skillFactory;
    ICharacterConfiguration& _characterConfiguration;
    ICharacterSkillConfiguration& _characterSkillConfiguration;
};

}  // namespace game
