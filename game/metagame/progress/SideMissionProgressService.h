/*
 * Declares the provider that hands out side mission progress and the service built on it. The
 * service knows the provider by its interface alone, so where the progress comes from can change
 * without touching the service. It keeps no progress of its own between calls, just references to
 * what it works with.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/ISideMissionProgressService.h"

namespace game {
using namespace engine;

class IContentService;
class IGameStateStorage;
class ISideMissionMetaConfiguration;

/// The saved game has no place for side missions yet: asking for their progress is an error.
class SideMissionProgressProvider final : public Implements<ISideMissionProgressProvider> {
public:
    // Both pointers are checked here, so a missing one shows up at construction and not at the
    // first call.
    SideMissionProgressProvider(IGameStateStorage* gameStateStorage,
                                ISideMissionMetaConfiguration* sideMissionMetaConfiguration);
    SideMissionProgress Get() override;

private:
    IGameStateStorage& _gameStateStorage;
};

class SideMissionProgressService final : public Implements<ISideMissionProgressService> {
public:
    // The pointers are dereferenced unchecked, so none may be null, and their objects must outlive
    // the service.
    SideMissionProgressService(IGameStateStorage* gameStateStorage, IContentService* contentService,
                               ISideMissionProgressProvider* sideMissionProgressProvider)
        : _gameStateStorage(*gameStateStorage),
          _contentService(*contentService),
          _sideMissionProgressProvider(*sideMissionProgressProvider) {}

    // Names the chain by text, while SelectChain and the getters use ids; both forms meet in
    // SideMissionChainId.
    void SpawnSideMission(std::string_view chainName, int missionIndex) override;
    int GetSideMissionSpawnAmount(std::string_view chainName, int missionIndex) override;
    void CompleteSideMission(std::string_view chainName, bool hasCompleteScreen,
                             const std::vector<std::shared_ptr<IContent>>& reward) override;
    // Has an effect for the Cases screen only.
    void PrepareMetaShow(CompleteScreenType completeScreenType) override;
    void SelectChain(SideMissionChainId chainId) override;
    SideMissionChainId GetCurrentSideMissionChainId() override;
    SideMissionChainId GetLastCompletedSideMissionChainId() override;
    SideMissionChainId GetLastAcceptedSideMissionChainId() override;
    std::vector<SideMissionChainId> GetProposedSideMissionChains() override;
    // Replaces the former proposals as a whole and saves.
    void SetProposedSideMissionChains(const std::vector<SideMissionChainId>& chains) override;
    void ResetAnalytics(std::string_view chainName) override;
    // Compares the completions counted for the chain with the number of missions the caller says
    // it has.
    bool CheckChainIsComplete(SideMissionChainId chainId, int chainMissionCount) override;

private:
    IGameStateStorage& _gameStateStorage;
    IContentService& _contentService;
    ISideMissionProgressProvider& _sideMissionProgressProvider;
};

}  // namespace game
