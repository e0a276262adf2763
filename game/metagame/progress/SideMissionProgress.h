#pragma once
#include <memory>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/common/Ids.h"
#include "game/metagame/core/ContentItem.h"

namespace game {

class ISideMissionMetaConfiguration;
struct SideMissionProgressState;

/// How often the chains of side missions and their missions, by index, were played.
class SideMissionProgress {
public:
    SideMissionProgress(std::shared_ptr<SideMissionProgressState> state,
                        ISideMissionMetaConfiguration* sideMissionMetaConfiguration);

    int CurrentLevel() const;  // how many chains were completed
    void SpawnSideMission(SideMissionChainId chainId, int index);
    int GetSpawnAmount(SideMissionChainId chainId, int index) const;
    int GetCompleteMissionAmount(SideMissionChainId chainId) const;
    const OrderedMap<SideMissionChainId, int>& GetCurrentChainsProgress() const { return GetAllSequenceComplete(); }
    void CompleteSideMission(SideMissionChainId chainId);
    void ResetSideMission();  // none is played
    void SelectChain(SideMissionChainId chainId);
    SideMissionChainId GetCurrentSideMissionChainId() const;
    SideMissionChainId GetLastCompletedSideMissionChainId() const;
    SideMissionChainId GetLastAcceptedSideMissionChainId() const;
    const std::vector<SideMissionChainId>& GetProposedSideMissionChains() const;
    void SetLastProposedSideMissionChains(std::vector<SideMissionChainId> chains);
    void ResetChain(SideMissionChainId chainId);
    void ResetProgress();
    void ResetAnalytics(SideMissionChainId chainId);

    const std::vector<ContentItem>& LastCasesReward() const;
    void SetLastCasesReward(const std::vector<ContentItem>& reward);
    void PrepareCaseMetaShow();  // the next screen with its reward
    int CasesMetaGameShownCount() const;
    void SetCasesMetaGameShownCount(int count);
    const OrderedMap<SideMissionChainId, int>& GetAllSequenceComplete() const;

private:
    std::shared_ptr<SideMissionProgressState> _state;
    ISideMissionMetaConfiguration& _sideMissionMetaConfiguration;
};

}  // namespace game
