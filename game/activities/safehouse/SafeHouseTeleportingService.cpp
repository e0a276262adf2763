/*
 * Moves the player in and out of the safe house when a teleport zone is entered. The controller
 * starts the process on the login signal and cancels it through its token on disposal. The process
 * then loops: wait for a zone, fade the screen out, teleport, disarm the zones, fade back in.
 * SafeHouseZones does the waiting, and the status provider tells whether a teleport is still
 * needed. Initialize also asks the traffic service to keep the kerb free at zones meant for parked
 * cars.
 */
#include "engine/base/Log.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/configurations/MissionPointProvider.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/activities/safehouse/ISafeHouseWatches.h"
#include "game/activities/safehouse/SafeHouseZones.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/ui/services/IFadePopupService.h"

namespace game {
namespace {

constexpr float FadeDuration = 0.3f;  // s, at least

class SafeHouseTeleportingService final : public Implements<ISafeHouseTeleportingService> {
public:
    SafeHouseTeleportingService(IMissionAcceptAwaiterFactory* acceptAwaiterFactory, SafeHouseConfig* config,
                                IFadePopupService* fadePopupService, ISafeHouseService* safeHouseService,
                                ISafeHouseStatusProvider* statusProvider)
        : _config(config),
          _fadePopupService(fadePopupService),
          _safeHouseService(safeHouseService),
          _statusProvider(statusProvider),
          _zones(acceptAwaiterFactory, config) {}

    Task<> StartTeleportProcess(CancellationToken token) override {
        // Built in the order of TeleportConfigs, so the index that WaitForAnyAsync returns also
        // picks the right entry there. With no zones configured the loop ends before its first
        // wait.
        std::vector<const ReachPositionLaunchMissionMethodConfig*> zones;
        for (const TeleportTriggerConfig& zone : _config->TeleportConfigs) zones.push_back(&zone.LaunchConfig);
        while (!token.IsCancelled() && !zones.empty()) {
            const int entered = co_await _zones.WaitForAnyAsync(zones, token);
            co_await _fadePopupService->ShowAsync(FadeDuration);
            try {
                co_await Teleport(&_config->TeleportConfigs[static_cast<std::size_t>(entered)]);
            } catch (const OperationCancelledError&) {
                // Cancellation must leave the loop. Other errors are logged below, so that this
                // round still disarms its zones and shows the screen again.
                throw;
            } catch (...) {  // otherwise the screen would stay black
                Log::Exception(std::current_exception(), "The way to the safe house");
            }
            // Has to come before the next wait, which arms the zones anew and counts from the
            // start of the armed list. The fade-in after it isn't awaited, so the next round
            // begins while the screen is still clearing.
            co_await _zones.DisarmAsync(token);
            _fadePopupService->HideAsync(FadeDuration).Forget();
        }
    }

private:
    Task<> Teleport(const TeleportTriggerConfig* zone) {
        const MissionPointConfig& point = _zones.Points().Get(zone->DestinationPositionId);
        // A zone that leads to the side where the player already is does nothing. For example,
        // with IsDestinationInSafeHouse true and the status true, the screen just fades out and in
        // again.
        if (zone->IsDestinationInSafeHouse == _statusProvider->IsInSafeHouse().Value()) co_return;
        if (zone->IsDestinationInSafeHouse) {
            co_await _safeHouseService->EnterSafeHouseAsync(point.Position(), point.Rotation(),
                                                            SafeHouseEnterReason::ZoneEntered);
        } else {
            co_await _safeHouseService->LeaveSafeHouseAsync(point.Position(), point.Rotation(),
                                                            SafeHouseExitReason::ZoneEntered);
        }
    }

    SafeHouseConfig* _config;
    IFadePopupService* _fadePopupService;
    ISafeHouseService* _safeHouseService;
    ISafeHouseStatusProvider* _statusProvider;
    SafeHouseZones _zones;
};

class SafeHouseController final : public Implements<INeedInitialize, IDisposable> {
public:
    SafeHouseController(SignalBus* signalBus, ISafeHouseTeleportingService* teleportingService, SafeHouseConfig* config,
                        ICarTrafficService* carTrafficService)
        : _signalBus(signalBus),
          _teleportingService(teleportingService),
          _config(config),
          _carTrafficService(carTrafficService) {}
    void Initialize() override {
        constexpr float RoomToPark = 8;  // m
        const MissionPointProvider points(&_config->Points);
        for (const TeleportTriggerConfig& zone : _config->TeleportConfigs) {
            // Only zones that demand a parked car need room at the kerb. The launch point is where
            // the player arrives, not the destination of the teleport.
            if (!zone.LaunchConfig.OnlyParked) continue;
            _carTrafficService->KeepKerbFree(points.Get(zone.LaunchConfig.MissionLaunchPointId).Position(), RoomToPark);
        }
        _login = _signalBus->Listen<LoginCompleteSignal>({this, &SafeHouseController::StartTeleportProcess});
    }
    // The process holds a token of this source, so cancelling here ends its wait and its loop.
    void Dispose() override { _cts.Cancel(); }

private:
    void StartTeleportProcess() { _teleportingService->StartTeleportProcess(_cts.Token()).Forget(); }

    SignalBus* _signalBus;
    ISafeHouseTeleportingService* _teleportingService;
    SafeHouseConfig* _config;
    ICarTrafficService* _carTrafficService;
    Subscription _login;
    CancellationSource _cts;
};

}  // namespace

BINDING(SafeHouseTeleportingService) { builder.BindInterfacesTo<SafeHouseTeleportingService>(); }
BINDING(SafeHouseController) { builder.BindInterfacesTo<SafeHouseController>(); }

}  // namespace game
