#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/challenges/IChallengesService.h"
#include "game/activities/missions/IMissionEntity.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/activities/results/IMissionCompletePopupPresenter.h"
#include "game/activities/results/MissionFailPopup.h"
#include "game/activities/revival/IReviveCharacterService.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/services/ads/IInterstitialService.h"
#include "game/services/review/IRateUsService.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

/// Starts the challenges once there is a hero, and shows what follows when one ends.
class ChallengesController final : public Implements<IInitializable, IDisposable> {
public:
    ChallengesController(IChallengesService* challengesService, SignalBus* signalBus, IWindowProvider* windowProvider,
                         IConfigProviderService* configProviderService, IInterstitialService* interstitialService,
                         IMissionCompletePopupPresenter* missionCompletePopupPresenter, IRateUsService* rateUsService,
                         IMissionEntityFactory* missionEntityFactory, IInputService* inputService,
                         IPlayerProvider* playerProvider, IPlayerRespawnPositionProvider* respawnPositions,
                         IPlayerRepositioningService* playerRepositioningService)
        : _challengesService(challengesService),
          _signalBus(signalBus),
          _windowProvider(windowProvider),
          _configProviderService(configProviderService),
          _interstitialService(interstitialService),
          _missionCompletePopupPresenter(missionCompletePopupPresenter),
          _rateUsService(rateUsService),
          _missionEntityFactory(missionEntityFactory),
          _inputService(inputService),
          _playerProvider(playerProvider),
          _respawnPositions(respawnPositions),
          _playerRepositioningService(playerRepositioningService) {}

    void Initialize() override {
        _spawns = _signalBus->Listen<PlayerSpawnedSignal>({this, &ChallengesController::OnPlayerSpawned});
        _challengesService->SubscribeOnMissionCompleted({this, &ChallengesController::MissionCompletedAsync});
        _challengesService->SubscribeOnMissionFailed({this, &ChallengesController::MissionFailedAsync});
    }
    void Dispose() override {
        _spawns.End();
        _challengesService->UnsubscribeOnMissionCompleted({this, &ChallengesController::MissionCompletedAsync});
        _challengesService->UnsubscribeOnMissionFailed({this, &ChallengesController::MissionFailedAsync});
    }

private:
    void OnPlayerSpawned(const PlayerSpawnedSignal&) {
        if (_isChallengedStarted) {
            _challengesService->RestartAll();
        } else {
            _challengesService->StartAll().Forget();
            _isChallengedStarted = true;
        }
    }
    Task<> MissionCompletedAsync(ChallengeId id, ChallengeReward reward) {
        _windowProvider->GetPopup<MissionPassedPopupViewModel>(true)->MissionNameId.SetValue(id.Text());
        co_await Quiet(_missionCompletePopupPresenter->Show(GameplayActivityType::Challenge, std::move(reward), {}));
        co_await _rateUsService->TryShowRateUs();
        co_await _missionEntityFactory->UnloadAsync();
        co_await _interstitialService->TryShowAsync(InterstitialPlacementName::AfterLevel);
    }
    Task<> MissionFailedAsync(MissionResponse response) {
        const bool isRestart = response.FailReason == FailMissionStageReason::Restart;
        if (!isRestart) {
            co_await ShowMissionFailed(_windowProvider, _configProviderService, _inputService, "Challenge/Failed",
                                       response.FailReason, 3, {});
        }
        if (_playerProvider->Player()->State()->IsDead()) {  // things round him only go in the dark
            _signalBus->Fire(MissionRestartSignal{MissionRestartReason::PlayerDead});
            co_return;
        }
        co_await _missionEntityFactory->UnloadAsync();
        if (!isRestart) co_await BringBackAsync();
    }
    /// Puts the player back at the nearest respawn point, as he may want to try again at once.
    Task<> BringBackAsync() {
        Vector3 place;
        Quaternion rotation;
        if (!_respawnPositions->TryGetClosest(_playerProvider->Player()->Body()->Position(), place, rotation)) {
            co_return;
        }
        co_await _playerRepositioningService->BringToPoint(place, rotation, {this, &ChallengesController::HideFailure});
        _respawnPositions->ForgetLoser();
    }
    void HideFailure() {  // it may still be fading
        _windowProvider->GetPopup<FailPopupViewModel>()->HideDuringSeconds.Execute(0);
    }

    IChallengesService* _challengesService;
    SignalBus* _signalBus;
    Subscription _spawns;
    IWindowProvider* _windowProvider;
    IConfigProviderService* _configProviderService;
    IInterstitialService* _interstitialService;
    IMissionCompletePopupPresenter* _missionCompletePopupPresenter;
    IRateUsService* _rateUsService;
    IMissionEntityFactory* _missionEntityFactory;
    IInputService* _inputService;
    IPlayerProvider* _playerProvider;
    IPlayerRespawnPositionProvider* _respawnPositions;
    IPlayerRepositioningService* _playerRepositioningService;
    bool _isChallengedStarted = false;
};

}  // namespace

BINDING(ChallengesController) { builder.BindInterfacesTo<ChallengesController>(); }

}  // namespace game
