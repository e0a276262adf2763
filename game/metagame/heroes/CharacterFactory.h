/*
 * Declares the factory that turns character ids or existing states into Character objects.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/metagame/heroes/ICharacterFactory.h"

namespace game {

class ICharacterConfiguration;
class ICharacterSkinFactory;
class IGadgetFactory;
class ISkillFactory;

class CharacterFactory final : public Implements<ICharacterFactory> {
public:
    CharacterFactory(IGadgetFactory* gadgetFactory, ISkillFactory* skillFactory,
                     ICharacterSkinFactory* characterSkinFactory, ICharacterConfiguration* characterConfiguration);

    bool Knows(CharacterId characterId) const override;
    // Level 0 stands for a character that the player does not own. It still goes through Create(),
    // so an unknown id throws here as well.
    std::shared_ptr<Character> CreateNotObtained(CharacterId characterId) override { return Create(characterId, 0); }
    std::shared_ptr<Character> Create(CharacterId characterId, int level) override;
    std::shared_ptr<Character> Create(const std::shared_ptr<CharacterState>& characterState) override;

private:
    // The collaborators are not owned and must outlive the factory; the constructor asserts each
    // pointer before binding it.
    IGadgetFactory& _gadgetFactory;
    ISkillFactory& _skillFactory;
    ICharacterSkinFactory& _characterSkinFactory;
    ICharacterConfiguration& _characterConfiguration;
};

}  // namespace game
