#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/progress/IActivitySelectionService.h"
#include "game/metagame/progress/ISafeHouseStatusProvider.h"
#include "game/ui/map/MapConfiguration.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/world/navigation/IFootNavigationService.h"
#include "game/world/navigation/NavigationPathFactory.h"
#include "game/world/navigation/NavigationService.h"

namespace game {
namespace {

/// Guides the player to his next task, and to the place he has marked himself.
class NavigationController final : public Implements<INavigationController, IInitializable, IDisposable> {
public:
    NavigationController(INavigationPathFactory* pathFactory, INavigationWaypointStorage* waypointStorage,
                         IGridCellProvider* gridCellProvider, IPlayerProvider* playerProvider,
                         INavigationMarkerStorage* markerStorage, IMapLineDrawer* mapLineDrawer,
                         IMapConfiguration* mapConfiguration, IFootNavigationService* footNavigationService,
                         IActivitySelectionProvider* activitySelectionProvider,
                         ISafeHouseNavigationProvider* safeHouseNavigationProvider,
                         ISafeHouseStatusProvider* safeHouseStatus, SignalBus* signalBus)
        : _pathFactory(pathFactory),
          _waypointStorage(waypointStorage),
          _gridCellProvider(gridCellProvider),
          _playerProvider(playerProvider),
          _markerStorage(markerStorage),
          _mapLineDrawer(mapLineDrawer),
          _footNavigationService(footNavigationService),
          _activitySelectionProvider(activitySelectionProvider),
          _safeHouseNavigationProvider(safeHouseNavigationProvider),
          _safeHouseStatus(safeHouseStatus),
          _signalBus(signalBus),
          _missionMarkerNavigationService(CreateNavigationService(mapConfiguration->MissionMarkerPathColor())),
          _playerMarkerNavigationService(CreateNavigationService(mapConfiguration->PlayerMarkerPathColor())) {}

    void Initialize() override {
        _subscriptions.Add(_activitySelectionProvider->OnActivityChanged().Subscribe(
            {this, &NavigationController::OnActivityChanged}));
        _subscriptions.Add(_signalBus->Listen<PlayerSpawnedSignal>({this, &NavigationController::OnPlayerSpawned}));
        LateTickTask(_cancellationTokenSource.Token()).Forget();
    }
    void Dispose() override {
        _subscriptions.Clear();
        _cancellationTokenSource.Cancel();
    }

    Owned<NavigationPathBuilder> CreateNavigationPathBuilder(bool isWaypoint1Closest) override {
        return MakeOwned<NavigationPathBuilder>(_waypointStorage, _pathFactory, _gridCellProvider, isWaypoint1Closest);
    }

private:
    Owned<NavigationService> CreateNavigationService(Color color) {
        auto solid = MakeOwned<MapLineStorage>(color), dashed = MakeOwned<MapLineStorage>(color);
        _mapLineDrawer->AddSolidLineStorage(solid.get());
        _mapLineDrawer->AddDashedLineStorage(dashed.get());
        return MakeOwned<NavigationService>(std::move(solid), std::move(dashed), this);
    }
    void OnActivityChanged(const std::optional<ActivityData>&) { _forceRecalculateOrb = true; }
    void OnPlayerSpawned() { _forceRecalculateOrb = true; }

    Task<> LateTickTask(CancellationToken token) {
        co_await _playerProvider->GetPlayerAsync(token);
        for (;; co_await BeforeLateUpdate{token}) {
            if (!_playerProvider->IsPlayerExist()) continue;  // another hero may be about to replace the first
            bool isWell = true;
            try {
                ShowWays(OnGround(_playerProvider->Player()->Body()->Position()));
            } catch (const std::exception&) {
                Log::Exception(std::current_exception(), "NavigationController");
                isWell = false;
            }
            if (!isWell) co_await Seconds{1, token};  // there may be a route again from the next place
        }
    }
    /// The room at home is far outside the city, so any way from there would cross the whole map.
    void ShowWays(Vector2 player) {
        if (_safeHouseStatus->IsInSafeHouse().Value()) return HideWays();
        const std::optional<Vector2> target = GetMissionMarkerPosition(player);
        _footNavigationService->SetMarkerPosition(target, _forceRecalculateOrb);
        _forceRecalculateOrb = false;
        if (Clock::Frame() % 2 == 0) {
            TickMarker(_markerStorage->PlayerMarkerPosition(), *_playerMarkerNavigationService, player);
        } else {
            TickMarker(target, *_missionMarkerNavigationService, player);
        }
    }
    void HideWays() {
        _footNavigationService->SetMarkerPosition({}, false);
        _playerMarkerNavigationService->ClearPath();
        _missionMarkerNavigationService->ClearPath();
    }
    std::optional<Vector2> GetMissionMarkerPosition(Vector2 player) const {
        if (_safeHouseNavigationProvider->IsSafeHouseNavigationActive()) {
            return _safeHouseNavigationProvider->SafeHousePosition();
        }
        const std::optional<ActivityData>& activity = _activitySelectionProvider->Activity();
        if (activity && activity->LaunchPosition &&
            _activitySelectionProvider->HideMarkerDistance() < Distance(player, *activity->LaunchPosition)) {
            return activity->LaunchPosition;
        }
        return _markerStorage->MissionMarkerPosition();
    }
    /// On foot, a route to something nearby needn't follow the streets.
    void TickMarker(std::optional<Vector2> marker, INavigationService& service, Vector2 player) const {
        constexpr float Near = 90;  // m
        if (!marker) {
            service.ClearPath();
        } else if (!_playerProvider->Player()->State()->InVehicle() && Distance(player, *marker) < Near) {
            service.ShowStraightWay(player, *marker);
        } else {
            service.UpdatePath(player, *marker);
        }
    }

    INavigationPathFactory* _pathFactory;
    INavigationWaypointStorage* _waypointStorage;
    IGridCellProvider* _gridCellProvider;
    IPlayerProvider* _playerProvider;
    INavigationMarkerStorage* _markerStorage;
    IMapLineDrawer* _mapLineDrawer;
    IFootNavigationService* _footNavigationService;
    IActivitySelectionProvider* _activitySelectionProvider;
    ISafeHouseNavigationProvider* _safeHouseNavigationProvider;
    ISafeHouseStatusProvider* _safeHouseStatus;
    SignalBus* _signalBus;
    Owned<NavigationService> _missionMarkerNavigationService, _playerMarkerNavigationService;
    CancellationSource _cancellationTokenSource;
    bool _forceRecalculateOrb = false;
    Subscriptions _subscriptions;
};

}  // namespace

BINDING(NavigationController) { builder.BindInterfacesTo<NavigationController>(); }

}  // namespace game
