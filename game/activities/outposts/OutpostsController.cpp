#include "engine/base/Log.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/missions/stages/ClearOutpostStage.h"
#include "game/activities/outposts/IOutpostConditions.h"
#include "game/activities/outposts/IOutpostsService.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/activities/results/IMissionCompletePopupPresenter.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/progress/IOutpostProgressService.h"
#include "game/services/ads/IInterstitialService.h"
#include "game/services/review/IRateUsService.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// The conditions for outposts: so far nothing restricts them.
class FunImplementationOutpostConditions final : public Implements<IOutpostConditions> {
public:
    bool IsAvailableToAttack() const override { return true; }
    bool CanCollectReward() const override { return true; }
};

/// The player knows all outposts except those the story reveals later. Enemies retake free ones, and clearing one earns
/// a reward.
class OutpostsController final : public Implements<IInitializable, IDisposable> {
public:
    OutpostsController(SignalBus* signalBus, IOutpostsService* outpostsService, IPlayerProvider* playerProvider,
                       OutpostConfigurations* configurationSet, IOutpostConditions* conditions,
                       IOutpostsExploreService* outpostsExploreService, IOutpostProgressService* progressService,
                       IMissionChainsDatabase* missionChainsDatabase,
                       IMissionCompletePopupPresenter* missionCompletePopupPresenter, IWindowProvider* windowProvider,
                       IInterstitialService* interstitialService, IRateUsService* rateUsService,
                       IGameFeaturesConfiguration* gameFeaturesConfiguration,
                       IGlobalActivitiesProvider* globalActivitiesProvider)
        : _signalBus(signalBus),
          _outpostsService(outpostsService),
          _playerProvider(playerProvider),
          _configurationSet(configurationSet),
          _conditions(conditions),
          _outpostsExploreService(outpostsExploreService),
          _progressService(progressService),
          _missionChainsDatabase(missionChainsDatabase),
          _missionCompletePopupPresenter(missionCompletePopupPresenter),
          _windowProvider(windowProvider),
          _interstitialService(interstitialService),
          _rateUsService(rateUsService),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _globalActivitiesProvider(globalActivitiesProvider) {}

    void Initialize() override {
        _subscriptions.Add(_outpostsService->OnRewardReady().Subscribe({this, &OutpostsController::OnRewardReady}));
        _subscriptions.Add(
            _outpostsService->OnOutpostChangeState().Subscribe({this, &OutpostsController::OnOutpostChanged}));
        _login = _signalBus->Listen<LoginCompleteSignal>({this, &OutpostsController::OnLogin});
        _subscriptions.Add(_signalBus->Listen<MissionRestartSignal>({this, &OutpostsController::OnMissionRestart}));
        _subscriptions.Add(_signalBus->Listen<PlayerSpawnedSignal>({this, &OutpostsController::OnPlayerSpawned}));
        _subscriptions.Add(_globalActivitiesProvider->IsChallengeRunning().Subscribe(
            {this, [this](const std::optional<bool>& isRunning) {
                 _outpostsService->SetVisibility(!isRunning.value_or(false));
             }}));
    }
    void Dispose() override {
        _login.End();
        _subscriptions.Clear();
        _lifecycle.Cancel();
    }

private:
    void OnOutpostChanged(const OutpostId& id, OutpostStatus status) {
        if (status == OutpostStatus::Free) _lastFreed = id;
    }
    void OnRewardReady() { CollectRewardAsync().Forget(); }
    void OnLogin(const LoginCompleteSignal&) {
        _login.End();
        if (_gameFeaturesConfiguration->IsOutpostsEnabled()) LiveAsync(_lifecycle.Token()).Forget();
    }
    void OnMissionRestart(const MissionRestartSignal&) { _outpostsService->StopAll(); }
    void OnPlayerSpawned(const PlayerSpawnedSignal&) { _outpostsService->RefreshAll(); }

    Task<> LiveAsync(CancellationToken token) {
        co_await _playerProvider->GetPlayerAsync(token);
        co_await _outpostsExploreService->TryExploreAsync(KnownOutposts());
        co_await _outpostsService->StartAsync();
        while (!token.IsCancelled()) {
            co_await Until{[this] { return _conditions->IsAvailableToAttack(); }, token};
            if (!TryCapture()) {
                co_await Seconds{static_cast<float>(_configurationSet->AttemptAfterFailedAttackDelaySec()), token};
            }
            co_await NextFrame{};
        }
        co_await _outpostsService->StopAndClearAsync();
    }

    std::vector<OutpostId> KnownOutposts() const {
        std::vector<OutpostId> known = _configurationSet->Outposts();
        for (const MissionChainDatabaseEntry& chain : _missionChainsDatabase->GetAllChains()) {
            for (const MissionDatabaseEntry& entry : chain.missions) {
                if (entry.MissionConfig == nullptr) continue;
                for (const auto& stage : entry.MissionConfig->Stages) {
                    const auto* lesson = dynamic_cast<const ClearOutpostStageConfig*>(stage.get());
                    if (lesson == nullptr || _progressService->Get(lesson->outpostId) != nullptr) continue;
                    std::erase(known, lesson->outpostId);
                    for (const OutpostId& shown : lesson->exploredOutposts) std::erase(known, shown);
                }
            }
        }
        return known;
    }

    bool TryCapture() {
        try {
            return _outpostsService->TryCapture();
        } catch (const std::exception&) {
            Log::Exception(std::current_exception(), "OutpostsController");  // the next attack may still work
            return false;
        }
    }

    Task<> CollectRewardAsync() {
        co_await Until{[this] { return _conditions->CanCollectReward(); }};
        if (!_outpostsService->HasNotCollectedReward()) co_return;
        Log::Info("Collect outpost reward");
        std::vector<std::shared_ptr<IContent>> reward;
        if (_outpostsService->TryCollectRewards(reward)) {
            _windowProvider->GetPopup<MissionPassedPopupViewModel>(true)->MissionNameId.SetValue(
                _configurationSet->GetExpanded(_lastFreed)->Name().Text());
            co_await _missionCompletePopupPresenter->Show(GameplayActivityType::Outpost, std::move(reward), {});
        }
        co_await _rateUsService->TryShowRateUs();
        co_await _interstitialService->TryShowAsync(InterstitialPlacementName::AfterLevel);
    }

    SignalBus* _signalBus;
    IOutpostsService* _outpostsService;
    IPlayerProvider* _playerProvider;
    OutpostConfigurations* _configurationSet;
    IOutpostConditions* _conditions;
    IOutpostsExploreService* _outpostsExploreService;
    IOutpostProgressService* _progressService;
    IMissionChainsDatabase* _missionChainsDatabase;
    IMissionCompletePopupPresenter* _missionCompletePopupPresenter;
    IWindowProvider* _windowProvider;
    IInterstitialService* _interstitialService;
    IRateUsService* _rateUsService;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    OutpostId _lastFreed;  // its name is shown together with the reward
    CancellationSource _lifecycle;
    Subscription _login;
    Subscriptions _subscriptions;
};

}  // namespace

BINDING(FunImplementationOutpostConditions) { builder.Bind<IOutpostConditions, FunImplementationOutpostConditions>(); }
BINDING(OutpostsController) { builder.BindInterfacesTo<OutpostsController>(); }

}  // namespace game
