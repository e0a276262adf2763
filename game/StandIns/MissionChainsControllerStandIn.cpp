#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI_Bindings/Providers/IWindowProvider.h"
#include "game/UI_Implementations/Popups/Loading/LoadingPopupViewModel.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/IUnitsDatabase.h"
#include "game/Units/Inventory/IUnitInventoryService.h"

namespace game {
namespace {

constexpr Vector3 HeroPlace{0, 0.1f, -6};  // in the yard

/// There are no missions yet. The hero stands there all the same, and the loading picture goes.
class NoMissions final : public Implements<IInitializable> {
public:
    NoMissions(SignalBus* signalBus, IWindowProvider* windowProvider, IUnitFactory* unitFactory, IUnitsDatabase* units,
               IUnitInventoryService* clothes)
        : _signalBus(signalBus),
          _windowProvider(windowProvider),
          _unitFactory(unitFactory),
          _units(units),
          _clothes(clothes) {}
    void Initialize() override {
        _signalBus->Subscribe<LoginCompleteSignal>({this, [this] { Begin().Forget(); }});
    }

private:
    Task<> Begin() {
        IUnit* hero = _unitFactory->SpawnPlayer(*_units->Get(UnitId("Player")), HeroPlace, {1, 0, 0, 0}, 1);
        if (hero->UnitInventory() != nullptr) _clothes->EquipInventory(*hero->UnitInventory());
        hero->SetIsActive(true);
        LoadingPopupViewModel* loading = _windowProvider->GetPopup<LoadingPopupViewModel>(true);
        loading->UpdateProgress.Execute(1, 0, 0);
        co_await Seconds{0.3f};
        loading->Hide().Execute(nullptr);
    }
    SignalBus* _signalBus;
    IWindowProvider* _windowProvider;
    IUnitFactory* _unitFactory;
    IUnitsDatabase* _units;
    IUnitInventoryService* _clothes;
};

}  // namespace

STAND_IN(MissionChainsController) { builder.BindInterfacesTo<NoMissions>(); }

}  // namespace game
