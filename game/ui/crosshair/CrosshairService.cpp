/*
 * Listens for units losing health and passes on the hits that the player on foot deals to others.
 * Each signal goes through a row of tests, and what remains is sent as a command to the weapon
 * input view model, with one flag for a hit in the head and one for a kill. The service draws
 * nothing itself.
 */
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/controls/InputPopupViewModel.h"
#include "game/units/IUnit.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/HealthSystem.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

/// Shows hits by the player on the crosshair.
class CrosshairService final : public Implements<IInitializable> {
public:
    CrosshairService(SignalBus* signalBus, IWindowProvider* windowProvider)
        : _signalBus(signalBus), _windowProvider(windowProvider) {}
    void Initialize() override {
        _hits = _signalBus->Listen<SubtractUnitHealthSignal>({this, &CrosshairService::TryModifyCrosshair});
        _weaponInputViewModel = _windowProvider->GetPopup<InputPopupViewModel>(true)->WeaponInputViewModel;
    }

private:
    void TryModifyCrosshair(const SubtractUnitHealthSignal& signal) {
        // The signal only names the unit; the hit is read from that unit's stats, so it has to be
        // recorded there before the signal is sent.
        const DamageObject* damage = signal.Unit->Stats()->LastHit().damage.get();
        if (damage == nullptr) return;
        const DamageTemporaryData& hit = damage->TemporaryData();
        if (!hit.Inflictor || !hit.Inflictor->IsPlayer() || hit.Inflictor->State()->InVehicle()) return;
        if (signal.Unit->IsPlayer()) return;
        // Health must already be lowered when the signal arrives, or a killing hit would be
        // reported as a plain one.
        _weaponInputViewModel->ModifyCrosshair.Execute(hit.HitBoxType == HitBoxType::Head,
                                                       signal.Unit->Health()->CurrentHp() <= 0);
    }

    SignalBus* _signalBus;
    Subscription _hits;
    IWindowProvider* _windowProvider;
    std::shared_ptr<WeaponInputViewModel> _weaponInputViewModel;
};

}  // namespace

BINDING(CrosshairService) { builder.BindInterfacesTo<CrosshairService>(); }

}  // namespace game
