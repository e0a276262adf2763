/*
 * Reacts to what the encounters service and the signal bus report about street encounters. A
 * finished login starts the spawning, and a mission restart fails the current encounter with a
 * matching reason. Completion runs a chain of awaited steps that ends with the encounter removed,
 * a rating request and, after a pause, an ad. Separately, a routine begun on acceptance notes
 * whether the player was on foot near the place, and that note later decides whether somebody
 * calls after him.
 */
#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Waits.h"
#include "game/activities/encounters/IEncountersService.h"
#include "game/activities/messages/IMissionMessagePresenter.h"
#include "game/activities/messages/MessageMissionNarrativeConfig.h"
#include "game/activities/results/IMissionCompletePopupPresenter.h"
#include "game/activities/triggers/ITriggerableActionsQueueController.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/services/ads/IInterstitialService.h"
#include "game/services/review/IRateUsService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/world/offers/ILastCollectedRewardStorage.h"

namespace game {
namespace {

class IEncounterMissionActionsChain {
public:
    virtual ~IEncounterMissionActionsChain() = default;
    virtual Task<> Execute() = 0;
};
/// Actions to trigger at the end of an encounter; none by default.
class EncounterMissionActionsChain final : public Implements<IEncounterMissionActionsChain> {
public:
    explicit EncounterMissionActionsChain(ITriggerableActionsQueueController* triggerableActionsQueue)
        : _triggerableActionsQueue(triggerableActionsQueue) {}
    // Empties the queue for this trigger type first, so actions left there earlier are dropped
    // before Trigger runs. Trigger's task is handed straight to the caller, which makes
    // CompleteAsync wait for it before it reads the reward.
    Task<> Execute() override {
        _triggerableActionsQueue->ClearActions(TriggerableActionTriggerType::EncounterMissionComplete);
        return _triggerableActionsQueue->Trigger(TriggerableActionTriggerType::EncounterMissionComplete);
    }

private:
    ITriggerableActionsQueueController* _triggerableActionsQueue;
};

class EncountersController final : public Implements<INeedInitialize, IDisposable> {
public:
    EncountersController(SignalBus* signalBus, IEncountersService* encountersService,
                         IEncounterMissionActionsChain* missionActionsChain,
                         ILastCollectedRewardStorage* lastCollectedRewardStorage,
                         IMissionCompletePopupPresenter* missionCompletePopupPresenter,
                         IInterstitialService* interstitialService, IRateUsService* rateUsService,
                         IMissionMessagePresenter* missionMessagePresenter, IPlayerProvider* playerProvider,
                         IGlobalActivitiesProvider* globalActivitiesProvider)
        : _signalBus(signalBus),
          _encountersService(encountersService),
          _missionActionsChain(missionActionsChain),
          _lastCollectedRewardStorage(lastCollectedRewardStorage),
          _missionCompletePopupPresenter(missionCompletePopupPresenter),
          _interstitialService(interstitialService),
          _rateUsService(rateUsService),
          _missionMessagePresenter(missionMessagePresenter),
          _playerProvider(playerProvider),
          _globalActivitiesProvider(globalActivitiesProvider) {}

    void Initialize() override {
        _subscriptions.Add(
            _encountersService->OnEncounterCompleted().Subscribe({this, &EncountersController::OnEncounterComplete}));
        _subscriptions.Add(_signalBus->Listen<MissionRestartSignal>({this, &EncountersController::RestartMission}));
        _subscriptions.Add(_signalBus->Listen<LoginCompleteSignal>({this, &EncountersController::CompleteLogin}));
        _subscriptions.Add(_signalBus->Listen<EncounterAnalyticSignal>({this, &EncountersController::TellWhoLeaves}));
    }
    void Dispose() override {
        _subscriptions.Clear();
        // The watch writes to this object from frame to frame, so it has to end together with the
        // subscriptions.
        _visit.Stop();
    }

private:
    static constexpr float PauseBeforeAd = 10;  // s, for picking up what the thugs have dropped

    // StartSpawnProcess cancels a loop already under way, so a second login restarts the delay
    // instead of running two loops. Its task ends without waiting for the loop, so there is
    // nothing to await here.
    void CompleteLogin(const LoginCompleteSignal&) { _encountersService->StartSpawnProcess().Forget(); }
    /// Somebody calls after a player who leaves, but not if he only drove past or is in a car, or if a challenge has
    /// taken him elsewhere.
    void TellWhoLeaves(const EncounterAnalyticSignal& signal) {
        // A new status ends the watch, whichever it is, so a repeated Accept can't leave two
        // routines writing _hasStopped. The flag itself is kept, because the check below needs
        // what the watch found before it was stopped.
        _visit.Stop();
        if (signal.Status == EncounterAnalyticStatus::Accept) {
            _visit = WatchVisit();
            _visit.Start(*this);
        }
        // If he accepted in a car and drove through without getting out, the flag is still false
        // and nothing is said. If he was on foot 10 m away at some point, it is true and the
        // checks below decide.
        if (signal.Status != EncounterAnalyticStatus::FailByDistance || !_hasStopped) return;
        const IUnit* player = _playerProvider->Player();
        if (player == nullptr || player->State()->InVehicle()) return;
        // An empty optional counts as no challenge.
        if (_globalActivitiesProvider->IsChallengeRunning().Value().value_or(false)) return;
        MessageMissionNarrativeConfig farewell;
        farewell.MessageCategorySet.emplace_back("LeftAlone");
        _missionMessagePresenter->TryShowMessage(farewell);
    }
    /// Begins as soon as he is near enough to be asked for help.
    Routine WatchVisit() {
        constexpr float Around = 40;  // m
        _hasStopped = false;
        // Measured once, from where the player is when the watch begins and not from the
        // encounter's centre.
        const Vector3 place = _playerProvider->Player()->Body()->Position();
        while (!_hasStopped) {
            const IUnit* player = _playerProvider->Player();
            // The limit is strict: on foot 39 m away sets the flag, 40 m does not. A player who is
            // absent for a moment or still driving gets another look next frame.
            _hasStopped = player != nullptr && !player->State()->InVehicle() &&
                          Distance(player->Body()->Position(), place) < Around;
            // Gives control back until the next frame; without it the loop would hold up the game
            // while the player stays in his car.
            co_await NextFrame{};
        }
    }
    void RestartMission(const MissionRestartSignal& signal) {
        // The three named reasons return from the method, so the throw below is reached by None
        // and by values outside the enum.
        switch (signal.MissionRestartReason) {
            case MissionRestartReason::PlayerDead:
                return _encountersService->FailCurrentMission(EncounterFailReason::HeroDeath);
            case MissionRestartReason::RestartMission:
                return _encountersService->FailCurrentMission(EncounterFailReason::Restart);
            case MissionRestartReason::MissionFailed:
                return _encountersService->FailCurrentMission(EncounterFailReason::MissionChainFail);
            case MissionRestartReason::None:
                break;
        }
        throw ArgumentOutOfRangeError("MissionRestartReason");
    }

    void OnEncounterComplete() { CompleteAsync().Forget(); }
    Task<> CompleteAsync() {
        // The steps run strictly one after another, and an exception in one skips the rest.
        co_await _missionActionsChain->Execute();
        const auto reward = _lastCollectedRewardStorage->GetReward();
        co_await _missionCompletePopupPresenter->Show(GameplayActivityType::Encounter, {reward.begin(), reward.end()},
                                                      {});
        // Until this call the finished encounter still occupies the service's single slot, which
        // keeps a new one from spawning behind the popup.
        co_await _encountersService->DestroyCurrentMission(MissionClearReason::Complete);
        co_await _rateUsService->TryShowRateUs();
        // Counted from the end of the rating request, so time spent in the popup does not shorten
        // it.
        co_await Seconds{PauseBeforeAd};
        co_await _interstitialService->TryShowAsync(InterstitialPlacementName::AfterLevel);
    }

    SignalBus* _signalBus;
    IEncountersService* _encountersService;
    IEncounterMissionActionsChain* _missionActionsChain;
    ILastCollectedRewardStorage* _lastCollectedRewardStorage;
    IMissionCompletePopupPresenter* _missionCompletePopupPresenter;
    IInterstitialService* _interstitialService;
    IRateUsService* _rateUsService;
    IMissionMessagePresenter* _missionMessagePresenter;
    IPlayerProvider* _playerProvider;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    Subscriptions _subscriptions;
    Routine _visit;
    bool _hasStopped = false;  // to help, or at least to look
};

}  // namespace

BINDING(EncounterMissionActionsChain) { builder.BindInterfacesTo<EncounterMissionActionsChain>(); }
BINDING(EncountersController) { builder.BindInterfacesTo<EncountersController>(); }

}  // namespace game
