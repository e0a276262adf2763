/*
 * Gives the game its calls for side missions. Each service method that needs progress asks the
 * provider for it, works through the SideMissionProgress it gets, and after a change has the
 * storage save. An exception from the provider therefore leaves the method before any reward is
 * applied or anything is saved. Chain names given as text are turned into ids here, so the
 * progress class deals in ids alone.
 */
#include "game/metagame/progress/SideMissionProgressService.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/progress/SideMissionProgress.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(SideMissionProgressProvider) { builder.Bind<ISideMissionProgressProvider, SideMissionProgressProvider>(); }
BINDING(SideMissionProgressService) { builder.Bind<ISideMissionProgressService, SideMissionProgressService>(); }

SideMissionProgressProvider::SideMissionProgressProvider(IGameStateStorage* gameStateStorage,
                                                         ISideMissionMetaConfiguration* sideMissionMetaConfiguration)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")) {
    AssertUtils::NotNull(sideMissionMetaConfiguration, "sideMissionMetaConfiguration");
}

SideMissionProgress SideMissionProgressProvider::Get() {
    _gameStateStorage.Get();  // without a saved game, this throws first
    throw NotImplementedError("return SideMissionProgress to game state");
}

// The progress object is a temporary; a change outlives it because it is made in the state record
// that the object shares. The index must not be negative.
void SideMissionProgressService::SpawnSideMission(std::string_view chainName, int missionIndex) {
    _sideMissionProgressProvider.Get().SpawnSideMission(SideMissionChainId(chainName), missionIndex);
    _gameStateStorage.Save();
}
int SideMissionProgressService::GetSideMissionSpawnAmount(std::string_view chainName, int missionIndex) {
    return _sideMissionProgressProvider.Get().GetSpawnAmount(SideMissionChainId(chainName), missionIndex);
}
// Progress comes first, then the reward, then a single Save for both. If the progress step throws,
// no reward is given.
void SideMissionProgressService::CompleteSideMission(std::string_view chainName, bool /*hasCompleteScreen*/,
                                                     const std::vector<std::shared_ptr<IContent>>& reward) {
    Game game(_gameStateStorage.Get());
    _sideMissionProgressProvider.Get().CompleteSideMission(SideMissionChainId(chainName));
    _contentService.ApplyContent(game, reward, {ResourceFlowEvent::CompleteSideMission, ""});
    _gameStateStorage.Save();
}
void SideMissionProgressService::PrepareMetaShow(CompleteScreenType completeScreenType) {
    // Other screens have no case reward to draw, so they return without asking for progress or
    // saving.
    if (completeScreenType != CompleteScreenType::Cases) return;
    _sideMissionProgressProvider.Get().PrepareCaseMetaShow();
    _gameStateStorage.Save();
}
void SideMissionProgressService::SelectChain(SideMissionChainId chainId) {
    _sideMissionProgressProvider.Get().SelectChain(chainId);
    _gameStateStorage.Save();
}
SideMissionChainId SideMissionProgressService::GetCurrentSideMissionChainId() {
    return _sideMissionProgressProvider.Get().GetCurrentSideMissionChainId();
}
SideMissionChainId SideMissionProgressService::GetLastCompletedSideMissionChainId() {
    return _sideMissionProgressProvider.Get().GetLastCompletedSideMissionChainId();
}
SideMissionChainId SideMissionProgressService::GetLastAcceptedSideMissionChainId() {
    return _sideMissionProgressProvider.Get().GetLastAcceptedSideMissionChainId();
}
// Returns a copy, since the list belongs to the state behind a temporary progress object.
std::vector<SideMissionChainId> SideMissionProgressService::GetProposedSideMissionChains() {
    return _sideMissionProgressProvider.Get().GetProposedSideMissionChains();
}
void SideMissionProgressService::SetProposedSideMissionChains(const std::vector<SideMissionChainId>& chains) {
    _sideMissionProgressProvider.Get().SetLastProposedSideMissionChains(chains);
    _gameStateStorage.Save();
}
// Saves even when the chain has no attempts to clear.
void SideMissionProgressService::ResetAnalytics(std::string_view chainName) {
    _sideMissionProgressProvider.Get().ResetAnalytics(SideMissionChainId(chainName));
    _gameStateStorage.Save();
}
bool SideMissionProgressService::CheckChainIsComplete(SideMissionChainId chainId, int chainMissionCount) {
    // A named object, not a temporary, so that it holds on to the shared state while the pointer
    // below looks into its map.
    const SideMissionProgress progress = _sideMissionProgressProvider.Get();
    const int* amount = progress.GetAllSequenceComplete().Find(chainId);
    // With a mission count of 3, an amount of 3 or 4 is complete and 2 is not. A chain with no
    // entry is not complete, even for a count of 0.
    return amount != nullptr && *amount >= chainMissionCount;
}

}  // namespace game
