/*
 * Declares the lookup of unlock sequences in the game config. Both methods return by value, so a
 * caller can change the result without changing the config or what the next caller gets.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/heroes/ICharacterUnlockConfiguration.h"

namespace game {

class CharacterUnlockConfiguration final : public Implements<ICharacterUnlockConfiguration>, ConfigurationReader {
public:
    explicit CharacterUnlockConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    CharacterUnlockSequenceState GetDefaultUnlockSequence() const override;
    std::optional<CharacterUnlockSequenceState> TryGetUnlockSequence(std::string_view sequenceId) const override;
};

}  // namespace game
