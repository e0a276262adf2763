#pragma once
#include <optional>
#include <string_view>

#include "game/metagame/state/CharacterStates.h"

namespace game {

/// The order in which new heroes are unlocked, as a copy to work on.
class ICharacterUnlockConfiguration {
public:
    virtual ~ICharacterUnlockConfiguration() = default;
    virtual CharacterUnlockSequenceState GetDefaultUnlockSequence() const = 0;
    virtual std::optional<CharacterUnlockSequenceState> TryGetUnlockSequence(std::string_view sequenceId) const = 0;
};

}  // namespace game
