/*
 * Declares a light handle on the side mission state. Copies share one state record, so a change
 * made through one copy, even a temporary, is seen through the others.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/common/Ids.h"
#include "game/metagame/core/ContentItem.h"

namespace game {

class ISideMissionMetaConfiguration;
struct SideMissionProgressState;

/// How often each chain of side missions, and each of its missions by index, was played.
class SideMissionProgress {
public:
    SideMissionProgress(std::shared_ptr<SideMissionProgressState> state,
                        ISideMissionMetaConfiguration* sideMissionMetaConfiguration);

    int CurrentLevel() const;  // how many chains were completed
    // Counts one more attempt at the mission; a negative index throws.
    void SpawnSideMission(SideMissionChainId chainId, int index);
    int GetSpawnAmount(SideMissionChainId chainId, int index) const;
    int GetCompleteMissionAmount(SideMissionChainId chainId) const;
    // The same map as GetAllSequenceComplete under a second name.
    const OrderedMap<SideMissionChainId, int>& GetCurrentChainsProgress() const { return GetAllSequenceComplete(); }
    void CompleteSideMission(SideMissionChainId chainId);
    void ResetSideMission();  // none is being played
    void SelectChain(SideMissionChainId chainId);
    SideMissionChainId GetCurrentSideMissionChainId() const;
    SideMissionChainId GetLastCompletedSideMissionChainId() const;
    SideMissionChainId GetLastAcceptedSideMissionChainId() const;
    // Refers into the shared state: the next SetLastProposedSideMissionChains changes what the
    // caller sees, and the reference must not outlive the state.
    const std::vector<SideMissionChainId>& GetProposedSideMissionChains() const;
    void SetLastProposedSideMissionChains(std::vector<SideMissionChainId> chains);
    void ResetChain(SideMissionChainId chainId);
    void ResetProgress();
    // Clears the attempts by mission; the completions of the chain stay.
    void ResetAnalytics(SideMissionChainId chainId);

    const std::vector<ContentItem>& LastCasesReward() const;
    void SetLastCasesReward(const std::vector<ContentItem>& reward);
    void PrepareCaseMetaShow();  // draws the reward for the next screen
    int CasesMetaGameShownCount() const;
    // Sets the count without drawing a reward; PrepareCaseMetaShow does both.
    void SetCasesMetaGameShownCount(int count);
    const OrderedMap<SideMissionChainId, int>& GetAllSequenceComplete() const;

private:
    // Keeps the record alive as long as any copy of this object exists. Must not be null, as the
    // methods use it unchecked.
    std::shared_ptr<SideMissionProgressState> _state;
    // Not owned, and needed just for drawing case rewards.
    ISideMissionMetaConfiguration& _sideMissionMetaConfiguration;
};

}  // namespace game
