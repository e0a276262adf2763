#pragma once
#include <memory>

#include "game/metagame/heroes/CharacterSet.h"

namespace game {

class ICharacterSetFactory {
public:
    virtual ~ICharacterSetFactory() = default;
    /// For the saved game's own set: Create({state, &state->CharacterSet})
    virtual CharacterSet Create(std::shared_ptr<CharacterSetState> characterSetState) = 0;
};

}  // namespace game
