/*
 * Declares the factory that gives services a CharacterSet over a state they hold.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"

namespace game {

class CharacterSetFactory final : public Implements<ICharacterSetFactory> {
public:
    CharacterSetFactory(ICharacterFactory* characterFactory, ICharacterSkillConfiguration* characterSkillConfiguration);

    CharacterSet Create(std::shared_ptr<CharacterSetState> characterSetState) override;

private:
    // Not owned: the sets made here refer to these same objects, which must outlive them.
    ICharacterFactory& _characterFactory;
    ICharacterSkillConfiguration& _characterSkillConfiguration;
};

}  // namespace game
