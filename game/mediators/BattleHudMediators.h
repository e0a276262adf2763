#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "game/common/INeedInitialize.h"
#include "game/common/input/ButtonState.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/ui/map/IMapStorage.h"

// Everything shown around the player during play: the battle screen, his status, the small map, and the menu with the
// large one.

namespace engine {
class Transform;
}

namespace game {

class ICrimeStarsSystem;
class IFreePlayStatusProvider;
class IHeroRules;
class IInputService;
class IMinimapCheatOptions;
class IPerformanceService;
class IPlayerProvider;
class IPlayerRepositioningService;
class ISafeHouseStatusProvider;
class ITimeScaleService;
struct IUINavigator;
class IUnit;
class IWeaponInventoryService;
struct IWindowProvider;
struct BattleScreenViewModel;
struct GameMenuViewModel;
struct MinimapViewModel;
struct PlayerStatusViewModel;
struct WeaponId;

class BattleScreenViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    BattleScreenViewMediator(IViewNavigationTrackingService* tracking, IWindowProvider* windowProvider,
                             IUINavigator* uiNavigator, ICrimeStarsSystem* crimeStarsSystem,
                             IPerformanceService* performanceService, IWeaponInventoryService* weaponInventoryService,
                             IInputService* inputService, ISafeHouseStatusProvider* safeHouseStatusProvider,
                             IPlayerRepositioningService* playerRepositioningService, IHeroRules* heroRules);
    void Initialize() override;
    void Enable() override;
    void Disable() override;

private:
    void OnOpenShop();
    void OnWeaponRemoved(const WeaponId&);
    void OnToggleCursor(ButtonState state);
    void LeaveSafeHouse();
    void LockCursor(bool isLocked);

    IWindowProvider* _windowProvider;
    IUINavigator* _uiNavigator;
    ICrimeStarsSystem* _crimeStarsSystem;
    IPerformanceService* _performanceService;
    IWeaponInventoryService* _weaponInventoryService;
    IInputService* _inputService;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    IPlayerRepositioningService* _playerRepositioningService;
    IHeroRules* _heroRules;
    Subscriptions _disposables;
    BattleScreenViewModel* _battleViewModel = nullptr;
    bool _isCursorLocked = false;
};

class PlayerStatusViewMediator final : public Implements<IViewMediator, INeedInitialize> {
public:
    PlayerStatusViewMediator(IWindowProvider* windowProvider, IPlayerProvider* playerProvider,
                             IFreePlayStatusProvider* freePlayStatusProvider)
        : _windowProvider(windowProvider),
          _playerProvider(playerProvider),
          _freePlayStatusProvider(freePlayStatusProvider) {}
    void Initialize() override;
    void Enable() override;
    void Disable() override {}

private:
    void OnSpawnPlayer(IUnit* unit);

    IWindowProvider* _windowProvider;
    IPlayerProvider* _playerProvider;
    IFreePlayStatusProvider* _freePlayStatusProvider;
    PlayerStatusViewModel* _viewModel = nullptr;
    Subscription _disposable;  // watches whether that player is fighting
};

/// Fills the map. The game is paused while it is open.
class GameMenuViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    GameMenuViewMediator(IViewNavigationTrackingService* tracking, IWindowProvider* windowProvider,
                         IUINavigator* uiNavigator, ITimeScaleService* timeScaleService,
                         IMapConfiguration* mapConfiguration, IMinimapCheatOptions* minimapCheatOptions,
                         IInputService* inputService, IHeroRules* heroRules)
        : AlsoImplements(tracking),
          _windowProvider(windowProvider),
          _uiNavigator(uiNavigator),
          _timeScaleService(timeScaleService),
          _mapConfiguration(mapConfiguration),
          _minimapCheatOptions(minimapCheatOptions),
          _inputService(inputService),
          _heroRules(heroRules) {}
    void Initialize() override;
    void Enable() override;
    void Disable() override;

private:
    void OnPressBack();
    void OnPressBackInTheCity();
    void OnPressMap();

    IWindowProvider* _windowProvider;
    IUINavigator* _uiNavigator;
    ITimeScaleService* _timeScaleService;
    IMapConfiguration* _mapConfiguration;
    IMinimapCheatOptions* _minimapCheatOptions;
    IInputService* _inputService;
    IHeroRules* _heroRules;
    GameMenuViewModel* _viewModel = nullptr;
    Subscription _backButton;
    float _lastLeaving = -1;  // s, real time; when Back was last pressed to leave a scene or a window
};

/// Fills the small map, which shows more of the city while driving.
class MinimapViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize, IMapTickable> {
public:
    MinimapViewMediator(IMapConfiguration* mapConfiguration, IPlayerProvider* playerProvider,
                        IWindowProvider* windowProvider, IMinimapCheatOptions* minimapCheatOptions,
                        IUINavigator* uiNavigator, ISafeHouseStatusProvider* safeHouseStatusProvider,
                        IHeroRules* heroRules)
        : _mapConfiguration(mapConfiguration),
          _playerProvider(playerProvider),
          _windowProvider(windowProvider),
          _minimapCheatOptions(minimapCheatOptions),
          _uiNavigator(uiNavigator),
          _safeHouseStatusProvider(safeHouseStatusProvider),
          _heroRules(heroRules) {}
    void Initialize() override;
    void Enable() override;
    void Disable() override;
    void MapTick() override;

private:
    void UpdateMapScale(const IUnit& player);

    IMapConfiguration* _mapConfiguration;
    IPlayerProvider* _playerProvider;
    IWindowProvider* _windowProvider;
    IMinimapCheatOptions* _minimapCheatOptions;
    IUINavigator* _uiNavigator;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    IHeroRules* _heroRules;
    Subscriptions _disposables;
    MinimapViewModel* _viewModel = nullptr;
    float _mapScaleTransitionDuration = 0;  // s since he got in or out
    bool _playerWasInVehicle = false;
};

}  // namespace game
