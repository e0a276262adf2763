#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/Analytic/Analytics.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Features/PlayerRepositioning/IPlayerRepositioningService.h"
#include "game/Features/Traffic/ITrafficLightService.h"
#include "game/GameServices/IPlayerFactory.h"
#include "game/GameServices/Mission/PlayerSpawnReason.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI_Bindings/Navigation/IUINavigator.h"
#include "game/UI_Implementations/Popups/Loading/LoadingPopupViewModel.h"
#include "game/UI_Implementations/Screens/Battle/BattleScreenViewModel.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/Player/IPlayerProvider.h"
#include "game/Velmora/Common/Metagame/Services/IHeroesSquadService.h"

namespace game {
namespace {

/// There are no missions yet. The hero comes into the city all the same, and the loading picture goes.
class NoMissions final : public Implements<IInitializable> {
public:
    NoMissions(SignalBus* signalBus, IWindowProvider* windowProvider, IPlayerFactory* playerFactory,
               IHeroesSquadService* squadService, IPlayerProvider* playerProvider,
               IPlayerRepositioningService* playerRepositioningService, ITrafficLightService* trafficLightService,
               IUINavigator* uiNavigator)
        : _signalBus(signalBus),
          _windowProvider(windowProvider),
          _playerFactory(playerFactory),
          _squadService(squadService),
          _playerProvider(playerProvider),
          _playerRepositioningService(playerRepositioningService),
          _trafficLightService(trafficLightService),
          _uiNavigator(uiNavigator) {}
    void Initialize() override {
        _signalBus->Subscribe<LoginCompleteSignal>({this, [this] { Begin().Forget(); }});
    }

private:
    Task<> Begin() {
        _trafficLightService->SynchronizeLights();
        _playerFactory->SpawnPlayer(_squadService->SelectedMember());
        co_await _playerRepositioningService->TryMoveToClosestChallengeRespawnPoint();
        Analytics::PlayerSpawned(PlayerSpawnReason::GameLoaded);
        _signalBus->Fire(PrepareCameraSignal{});
        _signalBus->Fire(PlayerSpawnedSignal{});
        co_await AfterLateUpdate{};
        _playerProvider->Player()->SetIsActive(true);
        _squadService->RestoreSquadHealth();

        LoadingPopupViewModel* loading = _windowProvider->GetPopup<LoadingPopupViewModel>(true);
        loading->UpdateProgress.Execute(1, 0, 0);
        co_await Seconds{0.3f};
        _uiNavigator->Show<BattleScreenViewModel>();
    }
    SignalBus* _signalBus;
    IWindowProvider* _windowProvider;
    IPlayerFactory* _playerFactory;
    IHeroesSquadService* _squadService;
    IPlayerProvider* _playerProvider;
    IPlayerRepositioningService* _playerRepositioningService;
    ITrafficLightService* _trafficLightService;
    IUINavigator* _uiNavigator;
};

}  // namespace

STAND_IN(MissionChainsController) { builder.BindInterfacesTo<NoMissions>(); }

}  // namespace game
