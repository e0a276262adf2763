/*
 * Looks up unlock sequences by id in the game config and copies them into state objects that
 * belong to the caller. The default sequence takes the same path, but a missing one is an error
 * there instead of an empty optional.
 */
#include "game/metagame/heroes/CharacterUnlockConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/ConfigurationLookup.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/heroes/CharacterUnlockSequenceConfig.h"

namespace game {

BINDING(CharacterUnlockConfiguration) { builder.BindInterfacesTo<CharacterUnlockConfiguration>(); }

CharacterUnlockSequenceState CharacterUnlockConfiguration::GetDefaultUnlockSequence() const {
    const std::string& id = Config().CharacterUnlockSequenceSet->DefaultSequenceId;
    std::optional<CharacterUnlockSequenceState> sequence = TryGetUnlockSequence(id);
    if (!sequence) throw ConfigurationException("Can't find default CharacterUnlockSequenceConfig with id " + id);
    // Moves the sequence out of the local optional, so its list of steps isn't copied again.
    return *std::move(sequence);
}
std::optional<CharacterUnlockSequenceState> CharacterUnlockConfiguration::TryGetUnlockSequence(
    std::string_view sequenceId) const {
    auto* sequence = TryFindSingle(Config().CharacterUnlockSequenceSet->Items,
                                   [&](const auto& item) { return item.Id == sequenceId; });
    if (sequence == nullptr) return std::nullopt;
    CharacterUnlockSequenceState copy{sequence->Id, {}};
    for (const CharacterUnlockSequenceItemConfig& item : sequence->Sequence) {
        // The values are matched by position, not by name. Several neighbours are plain ints, so
        // swapping two of them would still compile.
        copy.Sequence.push_back({item.CharacterId, item.CampaignLevelRequired, item.CharacterPartsRequired,
                                 item.CharacterPartsLevelReward, item.BoostPercent});
    }
    return copy;
}

}  // namespace game
