/*
 * Keeps at most one current street encounter and looks for the next when the slot is free. A
 * cancellable loop waits out a delay, then checks from frame to frame whether spawning is allowed
 * and has a factory build the encounter closest to the player. Status signals drive the rest: a
 * failure or skip clears the encounter, while completion stores the reward, raises
 * OnEncounterCompleted and restarts the loop. The finished encounter keeps the slot until
 * DestroyCurrentMission is called, so a listener has to do that before another can appear.
 */
#include <set>
#include <string>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/container/Lazy.h"
#include "engine/loop/Waits.h"
#include "game/activities/encounters/IEncounterInstance.h"
#include "game/activities/encounters/IEncountersService.h"
#include "game/activities/freeplay/IFreePlayStatusProvider.h"
#include "game/activities/missions/IMissionChainsService.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/MissionPoints.h"
#include "game/common/SignalBus.h"
#include "game/common/TaskExtensions.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/progress/IEncounterMissionConfiguration.h"
#include "game/metagame/progress/IEncounterProgressService.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/world/offers/ILastCollectedRewardStorage.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {
namespace {

// Two reasons share one status: a campaign conflict and a failed mission chain both become
// FailByCampaignMissionConflict. There is no default case, so a reason added to the enum without a
// case here ends in the throw.
EncounterAnalyticStatus ToEncounterAnalyticStatus(EncounterFailReason reason) {
    switch (reason) {
        case EncounterFailReason::CampaignMissionConflict:
        case EncounterFailReason::MissionChainFail:
            return EncounterAnalyticStatus::FailByCampaignMissionConflict;
        case EncounterFailReason::HeroDeath:
            return EncounterAnalyticStatus::FailByDeath;
        case EncounterFailReason::Restart:
            return EncounterAnalyticStatus::FailByRestart;
    }
    throw NotImplementedError("Can't convert EncounterFailReason " + std::to_string(static_cast<int>(reason)) +
                              " to EncounterAnalyticStatus");
}

class EncountersService final : public Implements<IEncountersService, INeedInitialize, IDisposable> {
public:
    EncountersService(
        IPointsOfInterestStorage* pointsOfInterestStorage, IGameFeaturesConfiguration* gameFeaturesConfiguration,
        IEncounterMissionConfiguration* encounterMissionConfiguration, IFreePlayStatusProvider* freePlayStatusProvider,
        IClosestEncounterProvider* closestEncounterProvider, SignalBus* signalBus,
        IEncounterProgressService* encounterProgressService, IGlobalActivitiesStorage* globalActivitiesStorage,
        ILastCollectedRewardStorage* lastCollectedRewardStorage, IEncounterInstanceFactory* encounterInstanceFactory,
        IPlayerProvider* playerProvider, Lazy<IMissionChainsService> missionChainsService)
        : _pointsOfInterestStorage(pointsOfInterestStorage),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _encounterMissionConfiguration(encounterMissionConfiguration),
          _freePlayStatusProvider(freePlayStatusProvider),
          _closestEncounterProvider(closestEncounterProvider),
          _signalBus(signalBus),
          _encounterProgressService(encounterProgressService),
          _globalActivitiesStorage(globalActivitiesStorage),
          _lastCollectedRewardStorage(lastCollectedRewardStorage),
          _encounterInstanceFactory(encounterInstanceFactory),
          _playerProvider(playerProvider),
          _missionChainsService(missionChainsService) {}

    void Initialize() override {
        _subscriptions.Add(
            _signalBus->Listen<EncounterStatusChangedSignal>({this, &EncountersService::OnEncounterStatusChanged}));
        _subscriptions.Add(
            _signalBus->Listen<CompleteEncounterCheatSignal>({this, &EncountersService::ForceCompleteEncounter}));
    }
    void Dispose() override { _subscriptions.Clear(); }

    Event<>& OnEncounterCompleted() override { return _onEncounterCompleted; }
    std::optional<std::string> CurrentEncounterId() const override {
        if (_currentEncounter == nullptr) return std::nullopt;
        return _currentEncounter->Id().Text();
    }
    // Cancels the earlier loop before a new one gets its own token, so calling twice starts the
    // delay again instead of doubling the loop. The returned task does not wait for the loop.
    Task<> StartSpawnProcess() override {
        _spawning.Cancel();
        _spawning = CancellationSource();
        SpawnAsync(_spawning.Token()).Forget();
        co_return;
    }
    Task<> StopSpawnProcess() override {
        // Cancelled first, or the loop could fill the slot again once it is emptied. Failing then
        // records the conflict and may already remove the encounter through a status signal, in
        // which case the last call finds nothing and returns.
        _spawning.Cancel();
        FailCurrentMission(EncounterFailReason::CampaignMissionConflict);
        co_await DestroyCurrentMission(MissionClearReason::Restart);
    }
    // The names form a set: blocking twice as "shop" is undone by one UnblockSpawn("shop"), while
    // two different names must both be removed. An encounter already in the street stays.
    void BlockSpawn(const std::string& blocker) override { _blockers.insert(blocker); }
    void UnblockSpawn(const std::string& blocker) override { _blockers.erase(blocker); }
    void FailCurrentMission(EncounterFailReason reason) override {
        const std::shared_ptr<IEncounterInstance> encounter = _currentEncounter;  // copied: the call removes it
        if (encounter != nullptr) encounter->SetAnalyticStatus(ToEncounterAnalyticStatus(reason));
    }
    Task<> DestroyCurrentMission(MissionClearReason clearReason) override {
        // Emptying the slot before the first wait makes a second call return at once, and the
        // local pointer keeps the instance alive until Clear has finished.
        const std::shared_ptr<IEncounterInstance> encounter = std::exchange(_currentEncounter, nullptr);
        if (encounter == nullptr) co_return;
        // The storage was given a bare pointer, so it must let go before the next encounter's
        // indicator replaces and frees this one.
        _pointsOfInterestStorage->Remove(_pointOfInterest.get());
        co_await encounter->Clear(clearReason);
        _globalActivitiesStorage->SetEncounterState(false);
    }

private:
    Task<> SpawnAsync(CancellationToken token) {
        const Seconds pause{_encounterMissionConfiguration->DelayBeforeSpawnNewEncounterAfterComplete(), token};
        co_await pause;
        // The wait sits in the loop's step, so continue passes through it too and a refused check
        // costs one frame. Nothing in the body leaves the loop; cancelling the token is how it is
        // ended.
        for (;; co_await NextFrame{token}) {
            if (!CanSpawnEncounter()) continue;
            const bool isWell = co_await TaskExtensions::Round(SpawnClosest(), token, "EncountersService");
            // A failed round waits the full delay, which keeps a broken spawn from being retried
            // on the next frame.
            if (!isWell) co_await pause;
        }
    }
    Task<> SpawnClosest() {
        const EncounterDatabaseEntry* entry =
            _closestEncounterProvider->TryFindClosestEncounter(_playerProvider->Player()->Body()->Position());
        if (entry == nullptr) {
            // The first miss finds 0, is reported and leaves 1; later misses find 1, 2 and so on
            // and stay silent until a find resets the counter.
            if (_spawnAttempt++ == 0) Analytics::EncounterPointNotFound();  // reported only once for several in a row
            co_return;
        }
        _spawnAttempt = 0;
        // The slot is filled when the factory has finished; until then CurrentEncounterId still
        // gives nothing. No wait comes between this and the indicator, which reads the encounter.
        _currentEncounter = co_await _encounterInstanceFactory->SpawnAsync(entry);
        ShowEncounterIndicator();
    }
    bool CanSpawnEncounter() const {
        // With the setting off, campaign missions do not matter and the mission service is not
        // consulted here.
        if (_gameFeaturesConfiguration->BlockEncountersDuringMissions() &&
            (_missionChainsService->HasAcceptedMission() || _missionChainsService->HasReadyToAcceptMissions())) {
            return false;
        }
        return _blockers.empty() && _currentEncounter == nullptr && _freePlayStatusProvider->IsFreePlay();
    }
    void ShowEncounterIndicator() {
        // This assignment frees the old indicator. It has left the storage by then, since spawning
        // needs an empty slot and DestroyCurrentMission, which empties it, also removes the
        // indicator.
        _pointOfInterest = std::make_unique<MissionPointOfInterest>(
            std::make_shared<PointOfInterestStaticPositionProvider>(_currentEncounter->MissionCenterPoint().Position()),
            IndicatorType::Encounter, MapIconType::Encounter, true, false);
        _pointsOfInterestStorage->Add(_pointOfInterest.get());
        _pointOfInterest->SetIsVisible(true);
    }

    void OnEncounterStatusChanged(const EncounterStatusChangedSignal& signal) {
        switch (signal.Status) {
            case EncounterStatus::Skip:
            case EncounterStatus::Fail:
                // The running loop is left as it is, so after a failure the next encounter can
                // come without the delay that follows a completion.
                DestroyCurrentMission(MissionClearReason::Fail).Forget();
                break;
            case EncounterStatus::Complete:
                CompleteEncounter();
                break;
            case EncounterStatus::Active:
                _encounterProgressService->ActivateEncounter();
                break;
            case EncounterStatus::Initialize:
            case EncounterStatus::Accept:
                break;
        }
    }
    /// A finished encounter stays the current one until its reward has been shown, so that no other can appear before
    /// then.
    void CompleteEncounter() {
        if (_currentEncounter == nullptr) return;
        _pointOfInterest->SetIsVisible(false);  // nobody needs help there any more
        const auto& reward = _currentEncounter->GetReward();
        _encounterProgressService->CompleteEncounter(reward);
        // Has to precede the event, because EncountersController reads the reward from this
        // storage while handling it.
        _lastCollectedRewardStorage->SetReward(reward);
        _onEncounterCompleted();
        // The delay runs from completion, not from the removal: with 30 s and a popup closed after
        // 12 s, 18 s remain. If the popup stays for 40 s, the loop is already checking and can
        // spawn on its next frame.
        StartSpawnProcess().Forget();
    }
    void ForceCompleteEncounter(const CompleteEncounterCheatSignal&) {
        // Compares by the order of the enum's values, so reordering EncounterStatus would change
        // which encounters the cheat can finish.
        if (_currentEncounter != nullptr && _currentEncounter->Status() <= EncounterStatus::Accept) {
            _currentEncounter->Complete();
        }
    }

    IPointsOfInterestStorage* _pointsOfInterestStorage;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IEncounterMissionConfiguration* _encounterMissionConfiguration;
    IFreePlayStatusProvider* _freePlayStatusProvider;
    IClosestEncounterProvider* _closestEncounterProvider;
    SignalBus* _signalBus;
    IEncounterProgressService* _encounterProgressService;
    IGlobalActivitiesStorage* _globalActivitiesStorage;
    ILastCollectedRewardStorage* _lastCollectedRewardStorage;
    IEncounterInstanceFactory* _encounterInstanceFactory;
    IPlayerProvider* _playerProvider;
    Lazy<IMissionChainsService> _missionChainsService;
    std::unique_ptr<MissionPointOfInterest> _pointOfInterest;
    CancellationSource _spawning;
    std::set<std::string> _blockers;
    std::shared_ptr<IEncounterInstance> _currentEncounter;
    Event<> _onEncounterCompleted;
    int _spawnAttempt = 0;  // consecutive attempts without finding an encounter
    Subscriptions _subscriptions;
};

}  // namespace

BINDING(EncountersService) { builder.BindInterfacesTo<EncountersService>(); }

}  // namespace game
