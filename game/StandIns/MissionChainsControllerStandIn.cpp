/*
 * Runs the game without missions. NoMissionChains answers questions about missions with nothing,
 * while NoMissions brings the hero into the city. A completed login leads to Begin, and a restart
 * signal leads through the fade popup to SpawnAgain. Both spawn the selected squad member, move
 * him, and then share EnterCity, which announces the spawn and switches him on. The battle screen
 * comes last on both paths.
 */
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/Analytic/Analytics.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Features/Crime/ICrimeRepository.h"
#include "game/Features/Crime/ICrimeStarsSystem.h"
#include "game/Features/PlayerRepositioning/IPlayerRepositioningService.h"
#include "game/Features/Traffic/ITrafficLightService.h"
#include "game/GameServices/IPlayerFactory.h"
#include "game/GameServices/Mission/IMissionChainsService.h"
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

class NoMissionChains final : public Implements<IMissionChainsService> {
public:
    Event<const std::string&>& OnMissionCompleted() override { return _onMissionCompleted; }
    const std::optional<std::string>& LastCompletedMission() const override { return _lastCompletedMission; }
    bool HasAcceptedMission() const override { return false; }
    bool HasReadyToAcceptMissions() const override { return false; }
    // There is no mission to accept, so this waits frame by frame until the token is cancelled. It
    // then finishes normally instead of throwing, so the caller has to look at the token itself.
    Task<> WaitForAcceptMissionAsync(CancellationToken cancellationToken) override {
        while (!cancellationToken.IsCancelled()) co_await NextFrame{};
    }
    Task<> PrepareAsync(CancellationToken) override { co_return; }
    // Finishes at once with a default response, without starting anything.
    Task<MissionResponse> StartAsync(CancellationToken) override { co_return MissionResponse{}; }
    Task<> ClearAndDestroyAsync(bool, MissionClearReason, CancellationToken) override { co_return; }
    // Null stands for no mission in the chain, whichever chain is asked for.
    const MissionDatabaseEntry* TryGetMissionForChain(const MissionChainDatabaseEntry&) const override {
        return nullptr;
    }

private:
    Event<const std::string&> _onMissionCompleted;
    std::optional<std::string> _lastCompletedMission;
};

/// There are no missions yet. The hero comes into the city all the same, the loading picture goes, and who died or
/// asks for it starts again.
class NoMissions final : public Implements<IInitializable> {
public:
    NoMissions(SignalBus* signalBus, IWindowProvider* windowProvider, IPlayerFactory* playerFactory,
               IHeroesSquadService* squadService, IPlayerProvider* playerProvider,
               IPlayerRepositioningService* playerRepositioningService, ITrafficLightService* trafficLightService,
               IUINavigator* uiNavigator, ICrimeRepository* crimeRepository, ICrimeStarsSystem* crimeStarsSystem)
        : _signalBus(signalBus),
          _windowProvider(windowProvider),
          _playerFactory(playerFactory),
          _squadService(squadService),
          _playerProvider(playerProvider),
          _playerRepositioningService(playerRepositioningService),
          _trafficLightService(trafficLightService),
          _uiNavigator(uiNavigator),
          _crimeRepository(crimeRepository),
          _crimeStarsSystem(crimeStarsSystem) {}
    void Initialize() override {
        // The handler cannot wait for a coroutine, so Begin is started and let go.
        _signalBus->Subscribe<LoginCompleteSignal>({this, [this] { Begin().Forget(); }});
        _signalBus->Subscribe<MissionRestartSignal>({this, &NoMissions::Restart});
    }

private:
    // The first entry after login. The hero has to be spawned before he can be moved, and moved
    // before EnterCity switches him on, so that he does not start at the wrong place.
    Task<> Begin() {
        _trafficLightService->SynchronizeLights();
        _playerFactory->SpawnPlayer(_squadService->SelectedMember());
        co_await _playerRepositioningService->TryMoveToClosestChallengeRespawnPoint();
        co_await EnterCity(PlayerSpawnReason::GameLoaded);

        LoadingPopupViewModel* loading = _windowProvider->GetPopup<LoadingPopupViewModel>(true);
        // Reports full progress, then leaves the loading popup 0.3 seconds before the battle
        // screen is asked for.
        loading->UpdateProgress.Execute(1, 0, 0);
        co_await Seconds{0.3f};
        _uiNavigator->Show<BattleScreenViewModel>();
    }
    // Clears what is left of the last life before the next one: the old hero is switched off, then
    // the crimes and the stars go. The new hero is not spawned here but in the action given to the
    // fade popup.
    void Restart(const MissionRestartSignal& signal) {
        // A restart may come while there is no player, so his existence is checked before he is
        // touched.
        if (_playerProvider->IsPlayerExist()) _playerProvider->Player()->SetIsActive(false);
        _crimeRepository->Clear();
        _crimeStarsSystem->Reset();
        // PlayerDead becomes Death and RestartMission keeps its name; any other restart reason
        // becomes None.
        const PlayerSpawnReason reason =
            signal.MissionRestartReason == MissionRestartReason::PlayerDead       ? PlayerSpawnReason::Death
            : signal.MissionRestartReason == MissionRestartReason::RestartMission ? PlayerSpawnReason::RestartMission
                                                                                  : PlayerSpawnReason::None;
        // The reason is captured by value, because the signal is only a reference and the action
        // may run after this method has returned.
        _uiNavigator->Show<FadePopupViewModel>({this, [this, reason] { SpawnAgain(reason).Forget(); }});
    }
    // Differs from Begin in that the hero goes to the spawn point instead of the closest challenge
    // respawn point, and the lights and the loading popup are left alone.
    Task<> SpawnAgain(PlayerSpawnReason reason) {
        _playerFactory->SpawnPlayer(_squadService->SelectedMember());
        co_await _playerRepositioningService->TryMoveToSpawnPoint();
        co_await EnterCity(reason);
        _uiNavigator->Show<BattleScreenViewModel>();
    }
    // The shared end of both ways in. It needs a player who is already spawned and in place, since
    // it uses Player() without a check.
    Task<> EnterCity(PlayerSpawnReason reason) {
        Analytics::PlayerSpawned(reason);
        // The camera signal goes out before the spawn signal, and both go out before the hero is
        // active, so listeners must not count on an active hero.
        _signalBus->Fire(PrepareCameraSignal{});
        _signalBus->Fire(PlayerSpawnedSignal{});
        // Waits until late update is over, so the hero is switched on only after that step of the
        // frame.
        co_await AfterLateUpdate{};
        _playerProvider->Player()->SetIsActive(true);
        // Health is restored on each entry, so a hero who died does not come back with what he had
        // left.
        _squadService->RestoreSquadHealth();
    }

    SignalBus* _signalBus;
    IWindowProvider* _windowProvider;
    IPlayerFactory* _playerFactory;
    IHeroesSquadService* _squadService;
    IPlayerProvider* _playerProvider;
    IPlayerRepositioningService* _playerRepositioningService;
    ITrafficLightService* _trafficLightService;
    IUINavigator* _uiNavigator;
    ICrimeRepository* _crimeRepository;
    ICrimeStarsSystem* _crimeStarsSystem;
};

}  // namespace

STAND_IN(MissionChainsService) { builder.BindInterfacesTo<NoMissionChains>(); }
STAND_IN(MissionChainsController) { builder.BindInterfacesTo<NoMissions>(); }

}  // namespace game
