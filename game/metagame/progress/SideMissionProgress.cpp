/*
 * Applies the rules of side mission progress to a shared state record: attempts per mission,
 * completions per chain, the chain in play, the proposed chains and the case reward. Choosing a
 * chain marks it as current and last accepted; completing one counts it, marks it as last
 * completed and clears the current one. Nothing here saves, so the caller must do that after a
 * change.
 */
#include "game/metagame/progress/SideMissionProgress.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/metagame/progress/ISideMissionMetaConfiguration.h"
#include "game/metagame/state/ActivityStates.h"

namespace game {

namespace {

// Rejects a negative index before the cast, which would turn -1 into a huge size. There is no
// upper limit, as the lists grow on demand.
std::size_t Checked(int index) {
    if (index < 0) throw ArgumentOutOfRangeError(Format("There is no side mission {0}", index));
    return static_cast<std::size_t>(index);
}

}  // namespace

SideMissionProgress::SideMissionProgress(std::shared_ptr<SideMissionProgressState> state,
                                         ISideMissionMetaConfiguration* sideMissionMetaConfiguration)
    : _state(std::move(state)), _sideMissionMetaConfiguration(*sideMissionMetaConfiguration) {}

int SideMissionProgress::CurrentLevel() const { return _state->CurrentLevel; }

void SideMissionProgress::SpawnSideMission(SideMissionChainId chainId, int index) {
    const std::size_t at = Checked(index);
    std::vector<int>& attempts = _state->MissionsAttemptAmountSet[chainId];
    // The list grows just far enough, with zeros in the new places. For a chain with no attempts
    // yet, index 2 gives three entries and, after the increment, 0, 0, 1.
    if (attempts.size() <= at) attempts.resize(at + 1);
    ++attempts[at];
}
// A mission never spawned counts as 0, whether its chain is unknown or its list is too short.
// After a single spawn at index 2, index 1 gives 0 and so does index 5. Asking does not add
// entries.
int SideMissionProgress::GetSpawnAmount(SideMissionChainId chainId, int index) const {
    const std::size_t at = Checked(index);
    const std::vector<int>* attempts = _state->MissionsAttemptAmountSet.Find(chainId);
    return attempts == nullptr || attempts->size() <= at ? 0 : (*attempts)[at];
}
int SideMissionProgress::GetCompleteMissionAmount(SideMissionChainId chainId) const {
    const int* amount = _state->SequenceCompleteAmountSet.Find(chainId);
    return amount == nullptr ? 0 : *amount;
}
const OrderedMap<SideMissionChainId, int>& SideMissionProgress::GetAllSequenceComplete() const {
    return _state->SequenceCompleteAmountSet;
}

// The chain is given by the caller and need not be the selected one; the current chain is cleared
// in either case. The last accepted chain stays as it was.
void SideMissionProgress::CompleteSideMission(SideMissionChainId chainId) {
    ++_state->SequenceCompleteAmountSet[chainId];
    _state->LastCompletedSideMissionChainId = chainId;
    ResetSideMission();
    ++_state->CurrentLevel;
}
void SideMissionProgress::ResetSideMission() { _state->CurrentSideMissionChainId = {}; }
// The second field outlives the first: ResetSideMission clears the current chain but leaves the
// last accepted one.
void SideMissionProgress::SelectChain(SideMissionChainId chainId) {
    _state->CurrentSideMissionChainId = chainId;
    _state->LastAcceptedSideMissionChainId = chainId;
}
SideMissionChainId SideMissionProgress::GetCurrentSideMissionChainId() const {
    return _state->CurrentSideMissionChainId;
}
SideMissionChainId SideMissionProgress::GetLastCompletedSideMissionChainId() const {
    return _state->LastCompletedSideMissionChainId;
}
SideMissionChainId SideMissionProgress::GetLastAcceptedSideMissionChainId() const {
    return _state->LastAcceptedSideMissionChainId;
}
const std::vector<SideMissionChainId>& SideMissionProgress::GetProposedSideMissionChains() const {
    return _state->ProposedSideMissionChains;
}
void SideMissionProgress::SetLastProposedSideMissionChains(std::vector<SideMissionChainId> chains) {
    _state->ProposedSideMissionChains = std::move(chains);
}

// Leaves an entry with 0, while ResetProgress removes the entries altogether. Neither touches
// CurrentLevel or the attempts.
void SideMissionProgress::ResetChain(SideMissionChainId chainId) { _state->SequenceCompleteAmountSet[chainId] = 0; }
void SideMissionProgress::ResetProgress() { _state->SequenceCompleteAmountSet.Clear(); }
void SideMissionProgress::ResetAnalytics(SideMissionChainId chainId) {
    std::vector<int>* attempts = _state->MissionsAttemptAmountSet.Find(chainId);
    // Zeroes the counts but keeps the list's length. An unknown chain is left without an entry.
    if (attempts != nullptr) std::fill(attempts->begin(), attempts->end(), 0);
}

const std::vector<ContentItem>& SideMissionProgress::LastCasesReward() const {
    return _state->LastCompletedLevelCasesReward;
}
void SideMissionProgress::SetLastCasesReward(const std::vector<ContentItem>& reward) {
    _state->LastCompletedLevelCasesReward = reward;
}
// The count goes up before the reward is drawn, so the first show, starting from 0, asks for the
// reward with count 1. Swapping the two lines would shift each reward by one show. The drawn
// reward is stored because a second draw could differ.
void SideMissionProgress::PrepareCaseMetaShow() {
    SetCasesMetaGameShownCount(CasesMetaGameShownCount() + 1);
    SetLastCasesReward(_sideMissionMetaConfiguration.GetCaseReward(CasesMetaGameShownCount()));
}
int SideMissionProgress::CasesMetaGameShownCount() const { return _state->CasesMetaGameShownCount; }
void SideMissionProgress::SetCasesMetaGameShownCount(int count) { _state->CasesMetaGameShownCount = count; }

}  // namespace game
