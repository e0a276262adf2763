/*
 * Walks an ordered unlock sequence to find the first hero that the player doesn't have yet, and
 * answers what that hero costs and brings. The overloads without an id ask the callback for the
 * current heroes on each call and cache nothing, so their answers move on as soon as that list
 * grows. They then pass the id they found to the overloads that take one, which read the matching
 * step of the sequence. The shared state is only read here.
 */
#include "game/metagame/heroes/CharacterUnlock.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Math.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/configuration/ConfigurationLookup.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

CharacterUnlock::CharacterUnlock(std::shared_ptr<CharacterUnlockState> state,
                                 std::function<CharacterIds()> currentCharacterIds)
    : _state(AssertUtils::NotNull(state, "state")),
      _currentCharacterIds(AssertUtils::NotNull(currentCharacterIds, "currentCharacterIds")) {}

const std::string& CharacterUnlock::UnlockSequenceId() const { return _state->UnlockSequence.Id; }
std::optional<CharacterId> CharacterUnlock::NextCharacter() const { return GetNextCharacter(_currentCharacterIds()); }
double CharacterUnlock::BoostPercent() const {
    std::optional<CharacterId> next = NextCharacter();
    return next ? GetBoostPercent(*next) : 0;
}
std::optional<CharacterParts> CharacterUnlock::GetCharacterPartsRequired() const {
    std::optional<CharacterId> next = NextCharacter();
    // The explicit optional is needed because a bare CharacterParts and std::nullopt have no
    // common type for the conditional.
    return next ? std::optional(GetCharacterPartsRequired(*next)) : std::nullopt;
}
int CharacterUnlock::GetCampaignLevelRequired() const {
    std::optional<CharacterId> next = NextCharacter();
    return next ? GetCampaignLevelRequired(*next) : -1;
}
std::optional<CharacterParts> CharacterUnlock::GetCampaignReward(int campaignLevel, float multiplier) const {
    std::optional<CharacterId> next = NextCharacter();
    return next ? std::optional(GetCampaignReward(campaignLevel, *next, multiplier)) : std::nullopt;
}

CharacterParts CharacterUnlock::GetCampaignReward(int campaignLevel, CharacterId unlockCharacterId,
                                                  float multiplier) const {
    for (const auto& step : _state->UnlockSequence.Sequence) {
        // A step counts from its required level on: with CampaignLevelRequired 3, level 2 falls
        // through to the 0 parts below and level 3 already pays.
        if (step.CharacterId != unlockCharacterId || step.CampaignLevelRequired > campaignLevel) continue;
        float parts = static_cast<float>(step.CharacterPartsLevelReward) * multiplier;
        // 5 parts with multiplier 1.5 make 7.5 and give 8; with multiplier 0.5 they make 2.5, and
        // the tie goes to the even 2.
        return {unlockCharacterId, RoundHalfEven(parts)};
    }
    return {unlockCharacterId, 0};
}

std::optional<CharacterId> CharacterUnlock::GetNextCharacter(const CharacterIds& characterIds) const {
    for (const auto& step : _state->UnlockSequence.Sequence) {
        // The order of the sequence decides, not that of characterIds. With the sequence A, B, C
        // and the heroes C and A, the answer is B.
        if (std::find(characterIds.begin(), characterIds.end(), step.CharacterId) == characterIds.end()) {
            return step.CharacterId;
        }
    }
    return std::nullopt;
}

CharacterParts CharacterUnlock::GetCharacterPartsRequired(CharacterId characterId) const {
    return {characterId, GetCharacterUnlockSequenceItemState(characterId).CharacterPartsRequired};
}
int CharacterUnlock::GetCampaignLevelRequired(CharacterId characterId) const {
    return GetCharacterUnlockSequenceItemState(characterId).CampaignLevelRequired;
}
double CharacterUnlock::GetBoostPercent(CharacterId characterId) const {
    return GetCharacterUnlockSequenceItemState(characterId).BoostPercent;
}

const CharacterUnlockSequenceItemState& CharacterUnlock::GetCharacterUnlockSequenceItemState(
    CharacterId characterId) const {
    auto* step = TryFindSingle(_state->UnlockSequence.Sequence,
                               [&](const auto& item) { return item.CharacterId == characterId; });
    if (step != nullptr) return *step;
    // An id outside the sequence is an error here, while GetCampaignReward answers it with 0
    // parts. Ids from NextCharacter come from this same sequence.
    throw InvalidOperationError(
        Format("Can't find {0} for character id {1}", "CharacterUnlockSequenceItemState", characterId.Text()));
}

}  // namespace game
