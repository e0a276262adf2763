#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/GameServices/GlobalActivities/IGlobalActivitiesProvider.h"
#include "game/GameServices/Mission/IMissionChainsService.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI_Bindings/Providers/IWindowProvider.h"
#include "game/UI_Implementations/Popups/MissionStatus/MissionStatusViewModels.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Signals/UnitDeathSignal.h"

namespace game {
namespace {

/// The hero's death while he roams the city. Missions and challenges deal with it themselves.
class PlayerDeathController final : public Implements<IInitializable, IDisposable> {
public:
    PlayerDeathController(SignalBus* signalBus, IMissionChainsService* missionChainsService,
                          IWindowProvider* windowProvider, IGlobalActivitiesProvider* globalActivitiesProvider)
        : _signalBus(signalBus),
          _missionChainsService(missionChainsService),
          _windowProvider(windowProvider),
          _globalActivitiesProvider(globalActivitiesProvider) {}
    void Initialize() override { _signalBus->Subscribe<UnitDeathSignal>({this, &PlayerDeathController::OnUnitDeath}); }
    void Dispose() override { _signalBus->Unsubscribe<UnitDeathSignal>({this, &PlayerDeathController::OnUnitDeath}); }

private:
    void OnUnitDeath(const UnitDeathSignal& signal) {
        if (signal.Unit->IsPlayer() && !HasAcceptedMission()) ShowFail().Forget();
    }
    bool HasAcceptedMission() const {
        return _missionChainsService->HasAcceptedMission() ||
               _globalActivitiesProvider->IsChallengeRunning().Value().value_or(false);
    }
    Task<> ShowFail() {
        FailPopupViewModel* popup = _windowProvider->GetPopup<FailPopupViewModel>(true);
        popup->IsMissionFail.SetValue(false);
        popup->ShowFailReason.SetValue(false);
        popup->ShowDuringSeconds.Execute(1);
        co_await Seconds{4};
        popup->HideDuringSeconds.Execute(1);
        co_await Seconds{1};
        _signalBus->Fire(MissionRestartSignal{MissionRestartReason::PlayerDead});
    }

    SignalBus* _signalBus;
    IMissionChainsService* _missionChainsService;
    IWindowProvider* _windowProvider;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
};

}  // namespace

BINDING(PlayerDeathController) { builder.BindInterfacesTo<PlayerDeathController>(); }

}  // namespace game
