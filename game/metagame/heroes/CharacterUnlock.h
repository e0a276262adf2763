#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/metagame/core/Resources.h"

namespace game {

struct CharacterUnlockSequenceItemState;
struct CharacterUnlockState;

/// Which hero comes next, and what unlocking it takes. Changes nothing.
class CharacterUnlock {
public:
    using CharacterIds = std::vector<CharacterId>;
    CharacterUnlock(std::shared_ptr<CharacterUnlockState> state, std::function<CharacterIds()> currentCharacterIds);

    const std::string& UnlockSequenceId() const;
    bool HasNextCharacter() const { return NextCharacter().has_value(); }
    std::optional<CharacterId> NextCharacter() const;
    double BoostPercent() const;                                      // 0 if there is no next one
    std::optional<CharacterParts> GetCharacterPartsRequired() const;  // for the next one
    int GetCampaignLevelRequired() const;                             // for the next one, -1 if there is none
    std::optional<CharacterParts> GetCampaignReward(int campaignLevel, float multiplier) const;  // for the next one
    CharacterParts GetCampaignReward(int campaignLevel, CharacterId unlockCharacterId, float multiplier) const;
    std::optional<CharacterId> GetNextCharacter(const CharacterIds& characterIds) const;  // the first one not listed
    CharacterParts GetCharacterPartsRequired(CharacterId characterId) const;
    int GetCampaignLevelRequired(CharacterId characterId) const;
    double GetBoostPercent(CharacterId characterId) const;
    const CharacterUnlockSequenceItemState& GetCharacterUnlockSequenceItemState(CharacterId characterId) const;

private:
    std::shared_ptr<CharacterUnlockState> _state;
    std::function<CharacterIds()> _currentCharacterIds;
};

}  // namespace game
