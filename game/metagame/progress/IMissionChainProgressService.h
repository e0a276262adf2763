#pragma once
#include <memory>
#include <vector>

namespace game {

class IContent;
struct MissionChainId;
struct MissionChainProgress;

/// The player's progress in the story's chains, and whose mission is accepted. Each change saves the game.
class IMissionChainProgressService {
public:
    virtual ~IMissionChainProgressService() = default;
    virtual bool HasAcceptedMission() = 0;
    virtual void AcceptMission(MissionChainId chainId) = 0;  // an error while that chain's previous one is under way

    // For the accepted mission; an error if there is none.
    virtual void SpawnMission() = 0;
    /// Grants this reward, and returns what the player got: something else where he had it already.
    virtual std::vector<std::shared_ptr<IContent>> CompleteMission(std::vector<std::shared_ptr<IContent>> reward) = 0;
    virtual void FailMission() = 0;    // it stays accepted
    virtual void GiveUpMission() = 0;  // it can be accepted again, from its beginning
    virtual void CompleteStage() = 0;
    virtual void StartStage() = 0;

    virtual bool HasProgress(MissionChainId chainId) = 0;  // it has been accepted before
    virtual MissionChainProgress GetAcceptedMissionProgress() = 0;
    virtual MissionChainProgress GetChainProgress(MissionChainId chainId) = 0;  // an error without progress
    virtual int GetCompletedMissionAmount() = 0;                                // in all chains
};

}  // namespace game
