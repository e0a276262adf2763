/*
 * Declares the lookup of characters in the game state by character, gadget, skill or skin id.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/heroes/ICharacterProvider.h"

namespace game {
using namespace engine;

class CharacterSet;
class ICharacterConfiguration;
class ICharacterSetFactory;
class ICharacterSkillConfiguration;
class ICharacterSkinConfiguration;
class IGadgetConfiguration;
class IGameStateStorage;

class CharacterProvider final : public Implements<ICharacterProvider> {
public:
    CharacterProvider(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                      ICharacterConfiguration* characterConfiguration, IGadgetConfiguration* gadgetConfiguration,
                      ICharacterSkillConfiguration* characterSkillConfiguration,
                      ICharacterSkinConfiguration* characterSkinConfiguration);

    // For an id that the player lacks this makes a level 0 character and leaves the saved state
    // unchanged. It throws if the configuration does not know the id.
    std::shared_ptr<Character> Get(CharacterId characterId) override;
    // Null when the gadget's character is among neither the permanent nor the temporary ones.
    std::shared_ptr<Character> Find(GadgetId gadgetId) override;
    std::shared_ptr<Character> Find(SkillId skillId) override;
    std::shared_ptr<Character> Find(CharacterSkinId characterSkinId) override;
    std::vector<std::shared_ptr<Character>> GetObtained() override;
    std::vector<std::shared_ptr<Character>> GetAll() override;

private:
    // Made anew on each call, so it follows whatever state the storage holds at that moment.
    CharacterSet Characters() const;

    IGameStateStorage& _gameStateStorage;
    ICharacterSetFactory& _characterSetFactory;
    ICharacterConfiguration& _characterConfiguration;
    IGadgetConfiguration& _gadgetConfiguration;
    ICharacterSkillConfiguration& _characterSkillConfiguration;
    ICharacterSkinConfiguration& _characterSkinConfiguration;
};

}  // namespace game
