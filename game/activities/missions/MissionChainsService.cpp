/*
 * Takes chain missions through a cycle: WaitForAcceptMissionAsync offers at most one mission per
 * chain and records the choice, PrepareAsync builds the mission, StartAsync plays it and books the
 * outcome, and ClearAndDestroyAsync takes it down. Initialize has to run before them. How far the
 * player has come is kept by the progress service; this class holds the current database entry,
 * the mission object and its id between the steps. While a mission plays, its stage events return
 * through the handlers subscribed in PrepareAsync, which advance the progress or report to
 * analytics.
 */
#include "game/activities/missions/MissionChainsService.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"
#include "game/activities/cutscenes/IStoryScenes.h"
#include "game/activities/missions/IMission.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/missions/configurations/MissionPointProvider.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/progress/IMissionChainProgressService.h"
#include "game/metagame/progress/MissionChainProgress.h"
#include "game/performance/IPerformanceTrackingMonitor.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/world/offers/ILastCollectedRewardStorage.h"

namespace game {

BINDING(MissionChainsService) { builder.BindInterfacesTo<MissionChainsService>(); }

MissionChainsService::MissionChainsService(
    MissionChainsDatabase* database, IMissionChainProgressService* missionChainProgressService,
    IMissionsAcceptorFactory* missionsAcceptorFactory, IMissionFactory* missionFactory, IWindowProvider* windowProvider,
    ILastCollectedRewardStorage* lastCollectedRewardStorage, IGlobalActivitiesStorage* globalActivitiesStorage,
    IGameFeaturesConfiguration* gameFeaturesConfiguration, IPerformanceTrackingMonitor* performanceTrackingMonitor,
    IStoryScenes* storyScenes)
    : _database(database),
      _missionChainProgressService(missionChainProgressService),
      _missionsAcceptorFactory(missionsAcceptorFactory),
      _missionFactory(missionFactory),
      _windowProvider(windowProvider),
      _lastCollectedRewardStorage(lastCollectedRewardStorage),
      _globalActivitiesStorage(globalActivitiesStorage),
      _gameFeaturesConfiguration(gameFeaturesConfiguration),
      _performanceTrackingMonitor(performanceTrackingMonitor),
      _storyScenes(storyScenes) {}
MissionChainsService::~MissionChainsService() = default;

// Has to run before missions are offered, prepared or cleared, because those steps use the popups
// and the acceptor without a null check.
void MissionChainsService::Initialize() {
    _hasReadyToAcceptMissions = true;
    _missionTaskPopup = _windowProvider->GetPopup<MissionTasksPopupViewModel>(true);
    _missionPassedPopup = _windowProvider->GetPopup<MissionPassedPopupViewModel>(true);
    _databasePointProvider = std::make_unique<MissionPointProvider>(&_database->GetAllPositions());
    _missionsAcceptor = _missionsAcceptorFactory->Create();
}

// ---- what comes next

bool MissionChainsService::HasAcceptedMission() const { return _missionChainProgressService->HasAcceptedMission(); }

// Between missions the answer is true; during one the next stage decides. StagesComplete doubles
// as its zero-based index: with 2 stages complete, stages[2] is the third.
bool MissionChainsService::IsAtLeisure() const {
    if (!HasAcceptedMission()) return true;
    const auto& stages = AcceptedMission()->MissionConfig->Stages;
    const auto stage =
        static_cast<std::size_t>(_missionChainProgressService->GetAcceptedMissionProgress().StagesComplete);
    // Once all stages are complete, say 3 of 3, the index equals the size and the answer is false.
    return stage < stages.size() && stages[stage]->IsAtLeisure;
}

bool MissionChainsService::CanGiveUp() const {
    if (!HasAcceptedMission()) return false;
    const MissionChainId chain = _missionChainProgressService->GetAcceptedMissionProgress().ChainId;
    return _database->GetChain(chain).type == MissionChainType::Infinite;
}

bool MissionChainsService::IsDisabled(const MissionDatabaseEntry& mission) const {
    const auto& disabled = _gameFeaturesConfiguration->DisableMissionIdSet();
    return std::find(disabled.begin(), disabled.end(), mission.MissionConfig->MissionId().Text()) != disabled.end();
}

// Finds the mission that the chain would offer now, or null. Mission numbers start at 1, so 4
// completed missions make the search begin at 5. Disabled missions are stepped over without
// touching the progress; Accept catches up on them later.
const MissionDatabaseEntry* MissionChainsService::TryGetMissionForChain(const MissionChainDatabaseEntry& chain) const {
    int number = 1;
    if (_missionChainProgressService->HasProgress(chain.ChainId())) {
        number += _missionChainProgressService->GetChainProgress(chain.ChainId()).CompletedMissionsAmount;
    }
    // Far enough to check each mission of the first pass and of the repeated one: all of them may be disabled.
    const int last = number + 2 * static_cast<int>(chain.missions.size());
    // In a chain of 3 with 1 completed, number runs from 2 to 7, as last is 2 + 2 * 3 = 8. An
    // empty chain skips the loop and gives null. A null from TryGetMission also ends the search.
    for (; number < last; ++number) {
        const MissionDatabaseEntry* mission = chain.TryGetMission(number);
        if (mission == nullptr || !IsDisabled(*mission)) return mission;
    }
    return nullptr;
}

// Chains without a mission to give are left out, so the offer can be empty. Its key, the chain id
// text, comes back as the accepted answer.
IMissionsAcceptor::Offer MissionChainsService::MakeOffer() const {
    IMissionsAcceptor::Offer offer;
    for (const MissionChainDatabaseEntry& chain : _database->GetAllChains()) {
        if (const MissionDatabaseEntry* mission = TryGetMissionForChain(chain)) {
            offer[chain.ChainId().Text()] = mission;
        }
    }
    return offer;
}

Task<> MissionChainsService::WaitForAcceptMissionAsync(CancellationToken cancellationToken) {
    IMissionsAcceptor::Offer offer = MakeOffer();
    // Set before any waiting, so that HasReadyToAcceptMissions already answers false while this
    // coroutine waits with an empty offer.
    _hasReadyToAcceptMissions = !offer.Items().empty();
    while (!_hasReadyToAcceptMissions) co_await Seconds{100, cancellationToken};
    _missionsAcceptor->SetPointProvider(_databasePointProvider.get());
    const std::optional<std::string> accepted =
        co_await _missionsAcceptor->WaitForAcceptanceAsync(std::move(offer), cancellationToken);
    // value() throws if the acceptor returned without a choice, and then no mission is accepted.
    Accept(MissionChainId(accepted.value()));
}

// Moves the progress up to the offered mission. If mission 3 is disabled and 4 was offered, the
// first AcceptMission takes 3, the loop completes it without a reward and the second takes 4. The
// loop relies on the offer, which holds a chain only if a mission that is not disabled was found
// in it.
void MissionChainsService::Accept(const MissionChainId& chainId) {
    _missionChainProgressService->AcceptMission(chainId);
    _currentMissionDatabaseEntry = AcceptedMission();
    while (IsDisabled(*_currentMissionDatabaseEntry)) {
        // The offer has skipped this mission. It counts as completed; otherwise it would be played instead of the
        // offered one.
        _missionChainProgressService->CompleteMission({});
        _missionChainProgressService->AcceptMission(chainId);
        _currentMissionDatabaseEntry = AcceptedMission();
    }
    // Stands after the loop so that skipped missions are not reported as accepted.
    Analytics::MissionAccepted(GameplayActivityType::Mission, chainId.Text(),
                               _currentMissionDatabaseEntry->MissionConfig->MissionId().Text());
}

const MissionDatabaseEntry* MissionChainsService::AcceptedMission() const {
    return _database->GetNextMissionConfig(_missionChainProgressService->GetAcceptedMissionProgress());
}

// ---- the accepted mission

Task<> MissionChainsService::PrepareAsync(CancellationToken cancellationToken) {
    if (!HasAcceptedMission()) throw InvalidOperationError("Can't prepare mission. Mission must be accepted");
    // A mission that was interrupted by another scene still exists.
    if (_currentMissionLoop != nullptr) {
        co_await ClearAndDestroyAsync(false, MissionClearReason::Restart, cancellationToken);
    }
    const int stagesComplete = _missionChainProgressService->GetAcceptedMissionProgress().StagesComplete;
    // Looked up again because this method requires an accepted mission in the progress, not an
    // earlier call of Accept.
    _currentMissionDatabaseEntry = AcceptedMission();
    const MissionConfig* config = _currentMissionDatabaseEntry->MissionConfig;
    _missionTaskPopup->MissionNameId.SetValue(config->Id.Text());
    _currentMissionLoop = co_await _missionFactory->CreateAndPrepareAsync(GameplayActivityType::Mission, *config,
                                                                          stagesComplete, cancellationToken);
    _missionId = _currentMissionLoop->StateInfo().Id();
    _performanceTrackingMonitor->StartTracking(_missionId, 30, 26);
    // The subscriptions are collected in _stageListeners so that ClearAndDestroyAsync can drop
    // them together before the mission is torn down.
    _stageListeners.Add(_currentMissionLoop->OnStageStart().Subscribe({this, &MissionChainsService::OnStageStart}));
    _stageListeners.Add(
        _currentMissionLoop->OnStageComplete().Subscribe({this, &MissionChainsService::OnStageComplete}));
    _stageListeners.Add(
        _currentMissionLoop->OnSubStageComplete().Subscribe({this, &MissionChainsService::OnSubStageComplete}));
    _missionChainProgressService->SpawnMission();
}

// Needs PrepareAsync first, which creates the mission and sets the id. Success goes to
// CompleteMission, any other status to FailMission.
Task<MissionResponse> MissionChainsService::StartAsync(CancellationToken cancellationToken) {
    const std::shared_ptr<IMission> mission = _currentMissionLoop;  // a cancelled mission may be cleared before it ends
    ShowRunning(true);
    ResumeScenes();
    try {
        // Quiet gives an empty answer for a cancelled mission. It is then booked as a failure with
        // the reason Restart, so leaving halfway takes the same path as losing.
        const std::optional<MissionResponse> answer = co_await Quiet(mission->StartAsync(cancellationToken));
        const MissionResponse response =
            answer.value_or(MissionResponse{MissionStatus::CompleteWithFail, FailMissionStageReason::Restart});
        response.Status == MissionStatus::CompleteWithSuccess ? CompleteMission() : FailMission(*mission, response);
        ShowRunning(false);
        co_return response;
    } catch (const std::exception&) {
        // The error goes on to the caller, but without this call the mission state and the task
        // popup would stay on.
        ShowRunning(false);
        throw;
    }
}

// Covers the completed stages and the current one: with 2 complete, indices 0, 1 and 2 are
// resumed. The size check matters when all stages are complete.
void MissionChainsService::ResumeScenes() const {
    const auto& stages = AcceptedMission()->MissionConfig->Stages;
    const int current = _missionChainProgressService->GetAcceptedMissionProgress().StagesComplete;
    for (int i = 0; i <= current && i < static_cast<int>(stages.size()); ++i) {
        _storyScenes->Resume(stages[i]->IntroObjectId);
    }
}

// Switching off reverses the order of switching on, so the popup is told to hide before the global
// state is reset.
void MissionChainsService::ShowRunning(bool isRunning) {
    if (isRunning) {
        _globalActivitiesStorage->SetMissionState(true);
        _missionTaskPopup->Show().Execute(nullptr);
    } else {
        _missionTaskPopup->Hide().Execute(nullptr);
        _globalActivitiesStorage->SetMissionState(false);
    }
}

// Infinite chains always give false. In a finite chain of 5 with 4 completed, one more win gives 5
// >= 5 and true; with 3 completed it gives 4 and false.
bool MissionChainsService::IsWonWith(const MissionChainProgress& progress, int missions) const {
    const MissionChainDatabaseEntry& chain = _database->GetChain(progress.ChainId);
    return chain.type == MissionChainType::Finite &&
           progress.CompletedMissionsAmount + missions >= static_cast<int>(chain.missions.size());
}

// During a mission, asks whether winning it would finish the chain. Afterwards the answer comes
// from the flag that the last win stored.
bool MissionChainsService::IsAtItsPeak() const {
    return HasAcceptedMission() ? IsWonWith(_missionChainProgressService->GetAcceptedMissionProgress(), 1)
                                : _wasLastAtItsPeak;
}

// Order matters: analytics needs the progress from before the win, and the event goes out last, so
// that listeners find the reward and LastCompletedMission already updated.
void MissionChainsService::CompleteMission() {
    const MissionChainProgress progress = _missionChainProgressService->GetAcceptedMissionProgress();
    Analytics::MissionCompleted(GameplayActivityType::Mission, progress.ChainId.Text(), _missionId,
                                progress.StagesComplete, _performanceTrackingMonitor->StopTracking(_missionId));
    // Not earlier: when this mission was accepted, the window may still have shown the name of the one before.
    _missionPassedPopup->MissionNameId.SetValue(_currentMissionDatabaseEntry->MissionConfig->Id.Text());
    _lastCollectedRewardStorage->SetReward(
        _missionChainProgressService->CompleteMission(_currentMissionDatabaseEntry->Reward));
    // progress is the copy from before the win, so 2 stands for this mission and the following
    // one. In a chain of 5, winning the fourth gives 3 + 2 = 5 and true, since the next mission is
    // the last; winning the third gives 4 and false.
    _wasLastAtItsPeak = IsWonWith(progress, 2);
    _lastCompletedMission = _missionId;
    _onMissionCompleted(_missionId);
}

// Gets the mission passed in because ClearAndDestroyAsync may have emptied _currentMissionLoop
// before a cancelled mission returns.
void MissionChainsService::FailMission(const IMission& mission, MissionResponse response) {
    const MissionChainProgress progress = _missionChainProgressService->GetAcceptedMissionProgress();
    Analytics::MissionStageFailed(GameplayActivityType::Mission, progress.ChainId.Text(), _missionId,
                                  progress.StagesComplete, NameOf(response.FailReason),
                                  mission.GetExtraFailInfo(progress.StagesComplete + 1));
    _performanceTrackingMonitor->StopTracking(_missionId);
    _missionChainProgressService->FailMission();
}

void MissionChainsService::OnStageStart() { _missionChainProgressService->StartStage(); }

// Reports before CompleteStage raises the count. With 2 stages complete, the stage just finished
// is therefore number 3, which is the + 1 below.
void MissionChainsService::OnStageComplete() {
    const MissionChainProgress progress = _missionChainProgressService->GetAcceptedMissionProgress();
    Analytics::MissionStageCompleted(GameplayActivityType::Mission, progress.ChainId.Text(), _missionId,
                                     progress.StagesComplete,
                                     _currentMissionLoop->GetExtraCompleteInfo(progress.StagesComplete + 1));
    _missionChainProgressService->CompleteStage();
}

void MissionChainsService::OnSubStageComplete(const SubStageAnalyticData& data) {
    if (!HasAcceptedMission()) return;  // the mission is already won, and another of its enemies has been defeated
    const MissionChainProgress progress = _missionChainProgressService->GetAcceptedMissionProgress();
    Analytics::MissionSubStageCompleted(GameplayActivityType::Mission, progress.ChainId.Text(), _missionId,
                                        progress.StagesComplete, data);
}

Task<> MissionChainsService::ClearAndDestroyAsync(bool forceClearEntities, MissionClearReason clearReason,
                                                  CancellationToken cancellationToken) {
    co_await _missionsAcceptor->ClearAll(cancellationToken);
    _missionTaskPopup->Hide().Execute(nullptr);
    const std::shared_ptr<IMission> mission = std::exchange(_currentMissionLoop, nullptr);  // never clear it twice
    // GiveUp merely leaves a request, which is carried out here, even if no mission object exists.
    // The exchange comes first in the condition so that the request is used up in either case and
    // can't hit a later mission.
    if (std::exchange(_isGivenUp, false) && HasAcceptedMission()) _missionChainProgressService->GiveUpMission();
    if (mission == nullptr) co_return;
    // Unsubscribes before the teardown, so that events raised during it no longer reach the
    // progress or analytics.
    _stageListeners.Clear();
    co_await mission->ClearAndDestroyAsync(forceClearEntities, clearReason, cancellationToken);
}

}  // namespace game
