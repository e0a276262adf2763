/*
 * Implements the unlockers that depend on progress. The goal unlocker leaves both the metric and
 * the answer to its goal, while the reward unlocker waits for one particular metric and sets a
 * flag in its record. Constructors reject missing records and empty ids, so a constructed unlocker
 * has all it needs.
 */
#include "game/metagame/heroes/CharacterSkinUnlockers.h"

#include "game/common/AssertUtils.h"
#include "game/metagame/districts/ICharacterSkinGoalFactory.h"
#include "game/metagame/districts/IGoal.h"
#include "game/metagame/heroes/CharacterSkinProgressionRewardCollectedMetric.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

namespace {

// Returns the id it has checked, so that the check fits into a constructor's initialiser list.
template <class Id> Id Checked(Id id, const char* name) {
    AssertUtils::NotEmpty(id, name);
    return id;
}

}  // namespace

CharacterSkinUnlocker::CharacterSkinUnlocker(game::CharacterSkinId characterSkinId)
    : _characterSkinId(Checked(characterSkinId, "characterSkinId")) {}

// The base comes first in initialisation, so state is checked for null before the goal is created
// from it. A pointer to the Goal field is good only while its record lives, so the record is
// passed along with it.
CharacterSkinGoalUnlocker::CharacterSkinGoalUnlocker(const std::shared_ptr<CharacterSkinGoalUnlockerState>& state,
                                                     SpriteAssetId goalIconId,
                                                     LocalizationId goalLocalizedDescriptionKey,
                                                     ICharacterSkinGoalFactory* characterSkinGoalFactory)
    : CharacterSkinUnlocker(AssertUtils::NotNull(state, "state")->CharacterSkinId),
      _goal(AssertUtils::NotNull(characterSkinGoalFactory, "characterSkinGoalFactory")
                .Create(state->CharacterSkinId, {state, &state->Goal})),
      _goalIconId(Checked(goalIconId, "goalIconId")),
      _goalLocalizedDescriptionKey(Checked(goalLocalizedDescriptionKey, "goalLocalizedDescriptionKey")) {}

bool CharacterSkinGoalUnlocker::CanUnlock() const { return _goal->IsReached(); }
bool CharacterSkinGoalUnlocker::ConsumeMetric(const IGameMetric& metric) { return _goal->ConsumeMetric(metric); }

// Moving state into the field is sound because the base has already read the skin id from it.
CharacterSkinProgressionRewardUnlocker::CharacterSkinProgressionRewardUnlocker(
    std::shared_ptr<CharacterSkinProgressionRewardUnlockerState> state, SpriteAssetId nameIconId,
    LocalizationId localizedNameKey, LocalizationId localizedDescriptionKey)
    : CharacterSkinUnlocker(AssertUtils::NotNull(state, "state")->CharacterSkinId),
      _state(std::move(state)),
      _nameIconId(Checked(nameIconId, "nameIconId")),
      _localizedNameKey(Checked(localizedNameKey, "localizedNameKey")),
      _localizedDescriptionKey(Checked(localizedDescriptionKey, "localizedDescriptionKey")) {}

// Read from the record, so an unlocker created later for the same record gives the same answer.
bool CharacterSkinProgressionRewardUnlocker::CanUnlock() const { return _state->CanUnlock; }
// Ignores metrics of other types and rewards for other skins. Receiving the matching metric again
// still returns true, though the flag is already set.
bool CharacterSkinProgressionRewardUnlocker::ConsumeMetric(const IGameMetric& metric) {
    auto* collected = dynamic_cast<const CharacterSkinProgressionRewardCollectedMetric*>(&metric);
    if (collected == nullptr || collected->CharacterSkinId != CharacterSkinId()) return false;
    SetUnlocked();
    return true;
}
void CharacterSkinProgressionRewardUnlocker::SetUnlocked() { _state->CanUnlock = true; }

}  // namespace game
