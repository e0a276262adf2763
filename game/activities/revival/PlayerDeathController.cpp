/*
 * Asks for a restart when the hero dies outside missions and challenges. A death signal starts a
 * task that shows the knocked-out popup and then fires MissionRestartSignal. The same signal is
 * listened to here, so a restart fired elsewhere while the popup is up cancels the task before it
 * can fire its own.
 */
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/IMissionChainsService.h"
#include "game/activities/results/MissionFailPopup.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/IUnit.h"
#include "game/units/UnitDeathSignal.h"

namespace game {
namespace {

/// Handles the hero's death while he roams the city. Missions and challenges handle it themselves.
class PlayerDeathController final : public Implements<IInitializable, IDisposable> {
public:
    PlayerDeathController(SignalBus* signalBus, IMissionChainsService* missionChainsService,
                          IWindowProvider* windowProvider, IGlobalActivitiesProvider* globalActivitiesProvider,
                          IInputService* inputService)
        : _signalBus(signalBus),
          _missionChainsService(missionChainsService),
          _windowProvider(windowProvider),
          _globalActivitiesProvider(globalActivitiesProvider),
          _inputService(inputService) {}
    void Initialize() override {
        _subscriptions.Add(_signalBus->Listen<UnitDeathSignal>({this, &PlayerDeathController::OnUnitDeath}));
        _subscriptions.Add(_signalBus->Listen<MissionRestartSignal>({this, &PlayerDeathController::OnRestart}));
    }
    void Dispose() override { _subscriptions.Clear(); }

private:
    void OnUnitDeath(const UnitDeathSignal& signal) {
        // Deaths of other units arrive here too. Whether a mission or challenge is on is checked
        // at the moment of death, not when the popup closes.
        if (!signal.Unit->IsPlayer() || HasAcceptedMission()) return;
        // A restart may have cancelled the old source, and a cancelled one would end the new popup
        // at once.
        _fail = CancellationSource();
        ShowFail(_fail.Token()).Forget();
    }
    /// The hero has already been revived: a second restart would only move him again.
    void OnRestart(const MissionRestartSignal&) { _fail.Cancel(); }
    bool HasAcceptedMission() const {
        // An empty challenge value counts as no challenge running.
        return _missionChainsService->HasAcceptedMission() ||
               _globalActivitiesProvider->IsChallengeRunning().Value().value_or(false);
    }
    Task<> ShowFail(CancellationToken token) {
        // Throws if a restart has cancelled the token, so the signal below is then not fired.
        // Firing it leads to OnRestart as well, which finds nothing left to cancel because the
        // wait is over.
        co_await ShowKnockedOut(_windowProvider, _inputService, token);
        _signalBus->Fire(MissionRestartSignal{MissionRestartReason::PlayerDead});
    }

    SignalBus* _signalBus;
    IMissionChainsService* _missionChainsService;
    IWindowProvider* _windowProvider;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    IInputService* _inputService;
    CancellationSource _fail;
    Subscriptions _subscriptions;
};

}  // namespace

BINDING(PlayerDeathController) { builder.BindInterfacesTo<PlayerDeathController>(); }

}  // namespace game
