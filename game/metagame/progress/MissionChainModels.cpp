/*
 * Carries out the steps of a story mission on records that the caller passes in. A step enters at
 * the set, which looks up the chain's record by id, and goes through the chain down to the
 * mission's counters. Accepting creates a chain's record on first use; the other steps throw if
 * there is none. A mission is accepted before it is spawned, and completing it or giving it up
 * leaves no chain accepted.
 */
#include "game/metagame/progress/MissionChainModels.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/metagame/state/ActivityStates.h"

namespace game {

void MissionModel::Accept(MissionProgressState& state) { state = {}; }
void MissionModel::Spawn(MissionProgressState& state) { ++state.Attempts; }
void MissionModel::Complete(MissionProgressState& state) { state.IsCompleted = true; }
// The next stage counts its attempts from zero: after two StartStage calls and one CompleteStage,
// StagesCompleted is one higher and StageAttempts is 0.
void MissionModel::CompleteStage(MissionProgressState& state) {
    ++state.StagesCompleted;
    state.StageAttempts = 0;
}
void MissionModel::Fail(MissionProgressState& state) { ++state.Fails; }
void MissionModel::StartStage(MissionProgressState& state) { ++state.StageAttempts; }

// A mission that was accepted but never spawned has no attempts, so it may be accepted again. With
// Attempts at 1 and IsCompleted false the answer is no, even after a fail, because Fail changes
// neither field.
bool MissionChainModel::CanStartNextMission(const MissionChainProgressState& state) const {
    return state.MissionProgress.IsCompleted || state.MissionProgress.Attempts == 0;
}
void MissionChainModel::Accept(MissionChainProgressState& state) {
    // Must come before the model's Accept, which wipes the record and would lose the progress of a
    // mission under way.
    if (!CanStartNextMission(state)) {
        throw InvalidOperationError(
            Format("Can't accept mission for ({0}) chain, where previous mission in progress.", state.ChainId.Text()));
    }
    _missionModel.Accept(state.MissionProgress);
}
void MissionChainModel::Complete(MissionChainProgressState& state) {
    _missionModel.Complete(state.MissionProgress);
    // Kept outside MissionProgress, so accepting the next mission doesn't reset it.
    ++state.CompletedMissionsAmount;
}
void MissionChainModel::Spawn(MissionChainProgressState& state) { _missionModel.Spawn(state.MissionProgress); }
void MissionChainModel::Fail(MissionChainProgressState& state) { _missionModel.Fail(state.MissionProgress); }
void MissionChainModel::CompleteStage(MissionChainProgressState& state) {
    _missionModel.CompleteStage(state.MissionProgress);
}
void MissionChainModel::StartStage(MissionChainProgressState& state) {
    _missionModel.StartStage(state.MissionProgress);
}

namespace {

// The reference stays valid after the local pointer is gone because the state's list shares
// ownership of the record. It must not be kept once the record leaves that list.
MissionChainProgressState& ChainOf(const MissionChainSetModel& model, const MissionChainSetProgressState& state,
                                   MissionChainId chainId) {
    std::shared_ptr<MissionChainProgressState> chain = model.GetMissionChainProgressState(state, chainId);
    if (chain == nullptr) {
        throw InvalidOperationError(Format("Chain with id ({0}) not found!", chainId.Text()));
    }
    return *chain;
}

}  // namespace

std::shared_ptr<MissionChainProgressState> MissionChainSetModel::GetMissionChainProgressState(
    const MissionChainSetProgressState& state, MissionChainId chainId) const {
    const auto& chains = state.MissionChainSetProgress;
    auto found =
        std::find_if(chains.begin(), chains.end(), [&](const auto& chain) { return chain->ChainId == chainId; });
    return found == chains.end() ? nullptr : *found;
}

void MissionChainSetModel::AcceptMission(MissionChainSetProgressState& state, MissionChainId chainId) {
    // Set even if accepting fails because the chain's mission is under way: the player continues with that one.
    state.AcceptedMissionChainId = chainId;
    std::shared_ptr<MissionChainProgressState> chain = GetMissionChainProgressState(state, chainId);
    if (chain == nullptr) {
        chain = std::make_shared<MissionChainProgressState>();
        chain->ChainId = chainId;
        // The list and the local pointer share one record, so what Accept does below reaches the
        // state.
        state.MissionChainSetProgress.push_back(chain);
    }
    _missionChainModel.Accept(*chain);
}
void MissionChainSetModel::SpawnMission(MissionChainSetProgressState& state, MissionChainId chainId) {
    _missionChainModel.Spawn(ChainOf(*this, state, chainId));
}
void MissionChainSetModel::StartMissionStage(MissionChainSetProgressState& state, MissionChainId chainId) {
    _missionChainModel.StartStage(ChainOf(*this, state, chainId));
}
void MissionChainSetModel::CompleteMission(MissionChainSetProgressState& state, MissionChainId chainId) {
    _missionChainModel.Complete(ChainOf(*this, state, chainId));
    // Cleared last: if the chain isn't found, the line above throws and the accepted id stays.
    state.AcceptedMissionChainId = {};
}
void MissionChainSetModel::FailMission(MissionChainSetProgressState& state, MissionChainId chainId) {
    _missionChainModel.Fail(ChainOf(*this, state, chainId));
}
void MissionChainSetModel::CompleteMissionStage(MissionChainSetProgressState& state, MissionChainId chainId) {
    _missionChainModel.CompleteStage(ChainOf(*this, state, chainId));
}
void MissionChainSetModel::GiveUpMission(MissionChainSetProgressState& state, MissionChainId chainId) {
    // Resetting the record lets CanStartNextMission agree to this mission again.
    // CompletedMissionsAmount isn't touched.
    ChainOf(*this, state, chainId).MissionProgress = {};
    state.AcceptedMissionChainId = {};
}

}  // namespace game
