/*
 * Declares the service that connects the story's models with the game state storage and the
 * content service. It owns its set model but only refers to the other two.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/IMissionChainProgressService.h"
#include "game/metagame/progress/MissionChainModels.h"

namespace game {
using namespace engine;

class IContentService;
class IGameStateStorage;

class MissionChainProgressService final : public Implements<IMissionChainProgressService> {
public:
    // Both pointers are dereferenced here, so neither may be null, and both objects must outlive
    // the service.
    MissionChainProgressService(IGameStateStorage* gameStateStorage, IContentService* contentService)
        : _gameStateStorage(*gameStateStorage), _contentService(*contentService) {}

    bool HasAcceptedMission() override;
    void AcceptMission(MissionChainId chainId) override;
    void SpawnMission() override;
    std::vector<std::shared_ptr<IContent>> CompleteMission(std::vector<std::shared_ptr<IContent>> reward) override;
    void FailMission() override;
    void GiveUpMission() override;
    void CompleteStage() override;
    void StartStage() override;
    bool HasProgress(MissionChainId chainId) override;
    MissionChainProgress GetAcceptedMissionProgress() override;
    MissionChainProgress GetChainProgress(MissionChainId chainId) override;
    int GetCompletedMissionAmount() override;

private:
    MissionChainSetProgressState& Progress();
    using Step = void (MissionChainSetModel::*)(MissionChainSetProgressState& state, MissionChainId chainId);
    // Applies one step to the accepted mission's chain and saves. A step is a method of the
    // concrete MissionChainSetModel, not of its interface, because GiveUpMission exists only
    // there.
    void TakeStep(Step step);

    IGameStateStorage& _gameStateStorage;
    MissionChainSetModel _missionChainSetModel;
    IContentService& _contentService;
};

}  // namespace game
