#pragma once
#include <memory>
#include <vector>

namespace game {

class IContent;
struct MissionChainId;
struct MissionChainProgress;

/// How far the player is in the chains of the story, and whose mission is accepted. Each change saves the game.
class IMissionChainProgressService {
public:
    virtual ~IMissionChainProgressService() = default;
    virtual bool HasAcceptedMission() = 0;
    virtual void AcceptMission(MissionChainId chainId) = 0;  // an error while that chain's last one is under way

    // Of the accepted mission; an error when there is none.
    virtual void SpawnMission() = 0;
    virtual void CompleteMission(const std::vector<std::shared_ptr<IContent>>& reward) = 0;  // grants it
    virtual void FailMission() = 0;                                                          // it stays accepted
    virtual void CompleteStage() = 0;
    virtual void StartStage() = 0;

    virtual bool HasProgress(MissionChainId chainId) = 0;  // it was accepted once
    virtual MissionChainProgress GetAcceptedMissionProgress() = 0;
    virtual MissionChainProgress GetChainProgress(MissionChainId chainId) = 0;  // an error without progress
    virtual int GetCompletedMissionAmount() = 0;                                // of all chains
};

}  // namespace game
