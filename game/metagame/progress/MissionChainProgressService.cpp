/*
 * Runs the player's story steps on the game state and saves after each one that succeeds. Most
 * steps on the accepted mission go through TakeStep, which hands the accepted chain's id to the
 * set model. Completing has its own path because it also grants a reward. The queries read the
 * same state and don't save.
 */
#include "game/metagame/progress/MissionChainProgressService.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/common/Binding.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/progress/MissionChainProgress.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(MissionChainProgressService) { builder.Bind<IMissionChainProgressService, MissionChainProgressService>(); }

// Fetched on each call and not kept in a field, so the service works on whatever state the storage
// returns at that moment.
MissionChainSetProgressState& MissionChainProgressService::Progress() {
    return _gameStateStorage.Get()->MissionChainSetProgress;
}

// The step gets the chain id by value, so GiveUpMission can clear AcceptedMissionChainId without
// losing the id it works with. If the step throws, as it does when no record has the accepted id,
// nothing is saved here.
void MissionChainProgressService::TakeStep(Step step) {
    MissionChainSetProgressState& progress = Progress();
    (_missionChainSetModel.*step)(progress, progress.AcceptedMissionChainId);
    _gameStateStorage.Save();
}

// Stays true after a fail, and turns false when the mission is completed or given up.
bool MissionChainProgressService::HasAcceptedMission() { return Progress().AcceptedMissionChainId != MissionChainId{}; }

void MissionChainProgressService::AcceptMission(MissionChainId chainId) {
    // If this throws, Save is skipped, but the accepted chain has already changed in memory.
    _missionChainSetModel.AcceptMission(Progress(), chainId);
    _gameStateStorage.Save();
}
void MissionChainProgressService::SpawnMission() { TakeStep(&MissionChainSetModel::SpawnMission); }
void MissionChainProgressService::FailMission() { TakeStep(&MissionChainSetModel::FailMission); }
void MissionChainProgressService::GiveUpMission() { TakeStep(&MissionChainSetModel::GiveUpMission); }
void MissionChainProgressService::CompleteStage() { TakeStep(&MissionChainSetModel::CompleteMissionStage); }
void MissionChainProgressService::StartStage() { TakeStep(&MissionChainSetModel::StartMissionStage); }

std::vector<std::shared_ptr<IContent>> MissionChainProgressService::CompleteMission(
    std::vector<std::shared_ptr<IContent>> reward) {
    Game game(_gameStateStorage.Get());
    MissionChainSetProgressState& progress = game.State()->MissionChainSetProgress;
    // Comes before the reward: if there is no chain to complete, this throws and nothing is
    // granted.
    _missionChainSetModel.CompleteMission(progress, progress.AcceptedMissionChainId);
    // Replaced before it is applied, so the list returned to the caller is the one that was
    // granted.
    reward = _contentService.NewOrPaidOut(game, std::move(reward));
    _contentService.ApplyContent(game, reward, {ResourceFlowEvent::CompleteMission, ""});
    // A single save at the end covers both the completed mission and its reward.
    _gameStateStorage.Save();
    return reward;
}

bool MissionChainProgressService::HasProgress(MissionChainId chainId) {
    return _missionChainSetModel.GetMissionChainProgressState(Progress(), chainId) != nullptr;
}

MissionChainProgress MissionChainProgressService::GetAcceptedMissionProgress() {
    return GetChainProgress(Progress().AcceptedMissionChainId);
}
MissionChainProgress MissionChainProgressService::GetChainProgress(MissionChainId chainId) {
    auto chain = _missionChainSetModel.GetMissionChainProgressState(Progress(), chainId);
    if (chain == nullptr) throw Error(Format("Chain with id ({0}) not found!", chainId.Text()));
    const MissionProgressState& mission = chain->MissionProgress;
    // Filled by position: the last four values are all counters, so a swapped order would still
    // compile. Keep it in step with the fields of MissionChainProgress.
    return {chain->ChainId, chain->CompletedMissionsAmount, mission.StagesCompleted, mission.StageAttempts,
            mission.Attempts};
}

// Adds up the chains' own counters: two chains with 3 and 1 completed missions give 4. With no
// chains it is 0.
int MissionChainProgressService::GetCompletedMissionAmount() {
    int amount = 0;
    for (const auto& chain : Progress().MissionChainSetProgress) amount += chain->CompletedMissionsAmount;
    return amount;
}

}  // namespace game
