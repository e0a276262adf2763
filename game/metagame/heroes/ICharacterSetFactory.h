#pragma once
#include <memory>

#include "game/metagame/heroes/CharacterSet.h"

namespace game {

class ICharacterSetFactory {
public:
    virtual ~ICharacterSetFactory() = default;
    /// Of the saved game: Create({state, &state->CharacterSet})
    virtual CharacterSet Create(std::shared_ptr<CharacterSetState> characterSetState) = 0;
};

}  // namespace game
