/*
 * Contract for progress in chains of side missions, with a provider for reading it as a whole and
 * a service for the steps and queries. The service tracks the current, last accepted and last
 * completed chains separately, as well as the chains proposed to the player.
 */
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "game/metagame/core/MissionType.h"

namespace game {

class IContent;
class SideMissionProgress;
struct SideMissionChainId;

class ISideMissionProgressProvider {
public:
    virtual ~ISideMissionProgressProvider() = default;
    virtual SideMissionProgress Get() = 0;
};

class ISideMissionProgressService {
public:
    virtual ~ISideMissionProgressService() = default;
    // The chain is given by name here, but by SideMissionChainId in the selection methods. The
    // index picks the mission within the chain.
    virtual void SpawnSideMission(std::string_view chainName, int missionIndex) = 0;
    virtual int GetSideMissionSpawnAmount(std::string_view chainName, int missionIndex) = 0;
    virtual void CompleteSideMission(std::string_view chainName, bool hasCompleteScreen,
                                     const std::vector<std::shared_ptr<IContent>>& reward) = 0;
    virtual void PrepareMetaShow(CompleteScreenType completeScreenType) = 0;
    virtual void SelectChain(SideMissionChainId chainId) = 0;
    virtual SideMissionChainId GetCurrentSideMissionChainId() = 0;
    virtual SideMissionChainId GetLastCompletedSideMissionChainId() = 0;
    virtual SideMissionChainId GetLastAcceptedSideMissionChainId() = 0;
    virtual std::vector<SideMissionChainId> GetProposedSideMissionChains() = 0;
    virtual void SetProposedSideMissionChains(const std::vector<SideMissionChainId>& chains) = 0;
    virtual void ResetAnalytics(std::string_view chainName) = 0;
    // The caller supplies the number of missions in the chain, so it must match the chain that the
    // id refers to.
    virtual bool CheckChainIsComplete(SideMissionChainId chainId, int chainMissionCount) = 0;
};

}  // namespace game
