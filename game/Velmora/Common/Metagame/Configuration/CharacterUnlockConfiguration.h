#pragma once
#include "engine/container/Implements.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationReader.h"
#include "game/Velmora/Common/Metagame/Configuration/ICharacterUnlockConfiguration.h"

namespace game {

class CharacterUnlockConfiguration final : public Implements<ICharacterUnlockConfiguration>, ConfigurationReader {
public:
    explicit CharacterUnlockConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    CharacterUnlockSequenceState GetDefaultUnlockSequence() const override;
    std::optional<CharacterUnlockSequenceState> TryGetUnlockSequence(std::string_view sequenceId) const override;
};

}  // namespace game
