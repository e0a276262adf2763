#include <map>

#include "engine/base/Subscription.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/common/Binding.h"
#include "game/common/CameraUtility.h"
#include "game/common/settings/CheatOptionInterfaces.h"
#include "game/mediators/IViewMediator.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/health/HealthBarSetPopupViewModel.h"
#include "game/ui/health/IHealthObject.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/aim/AimTargets.h"

namespace game {
namespace {

/// For developers: the health of cars, people and barrels in figures.
class NumericHealthBarSetViewMediator final : public Implements<IViewMediator, IInitializable, ILateTickable> {
public:
    NumericHealthBarSetViewMediator(IWindowProvider* windowProvider, IPlayerProvider* playerProvider,
                                    INumericHealthBarCheatOptions* numericHealthBarCheatOptions,
                                    ICarVehicleProvider* carVehicleProvider, IHealthObjectFactory* healthObjectFactory,
                                    INpcProvider* npcProvider, IDestroyableProvider* destroyableProvider)
        : _windowProvider(windowProvider),
          _playerProvider(playerProvider),
          _numericHealthBarCheatOptions(numericHealthBarCheatOptions),
          _carVehicleProvider(carVehicleProvider),
          _healthObjectFactory(healthObjectFactory),
          _npcProvider(npcProvider),
          _destroyableProvider(destroyableProvider) {}

    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<NumericHealthBarSetPopupViewModel>(true);
        _viewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
        INumericHealthBarCheatOptions& options = *_numericHealthBarCheatOptions;
        options.OnEnableForCarsChanged().Add({this, &NumericHealthBarSetViewMediator::EnableForCarsChanged});
        options.OnEnableForUnitsChanged().Add({this, &NumericHealthBarSetViewMediator::EnableForUnitsChanged});
        options.OnEnableForBarrelsChanged().Add({this, &NumericHealthBarSetViewMediator::EnableForBarrelsChanged});
        EnableForCarsChanged(options.EnableForCars());
        EnableForUnitsChanged(options.EnableForUnits());
        EnableForBarrelsChanged(options.EnableForBarrels());
    }
    void Enable() override {
        _viewModel->Show().Execute(nullptr);
        _camera = CameraUtility::Main();
    }
    void Disable() override {}
    void LateTick() override {
        if (!_camera) return;
        for (Kind* kind : {&_units, &_cars, &_barrels}) {
            for (const auto& [owner, number] : kind->Numbers) number.Of->Update();
        }
        for (const auto& number : _viewModel->Units.Items()) number->UpdatePosition.Execute(_camera.Get());
    }

private:
    struct Number {
        std::shared_ptr<IHealthObject> Of;
        std::shared_ptr<NumericHealthBarViewModel> Shown;
    };
    struct Kind {
        Subscriptions Listeners;
        std::map<const void*, Number> Numbers;  // by owner
    };

    void EnableForCarsChanged(bool isOn) {
        Switch(_cars, isOn, _carVehicleProvider->CarVehicles(),
               [this](ICarAI* car) { return _healthObjectFactory->Create(car); });
    }
    void EnableForUnitsChanged(bool isOn) {
        Switch(_units, isOn, _npcProvider->ActiveNPC(),
               [this](NpcController* npc) { return _healthObjectFactory->Create(npc->Unit()); });
        IUnit* player = _playerProvider->Player();
        if (isOn && player != nullptr) Add(_units, player, _healthObjectFactory->Create(player));
    }
    void EnableForBarrelsChanged(bool isOn) {
        Switch(_barrels, isOn, _destroyableProvider->ActiveAimTargets(), [this](IAimTarget* target) {
            const bool isBarrel = dynamic_cast<ExplodingAimTarget*>(target) != nullptr;
            return isBarrel ? _healthObjectFactory->Create(target) : nullptr;
        });
    }

    template <class Owner, class Create>
    void Switch(Kind& kind, bool isOn, IReadOnlyReactiveCollection<Owner>& present, Create create) {
        kind.Listeners.Clear();
        while (!kind.Numbers.empty()) Remove(kind, kind.Numbers.begin()->first);
        if (!isOn) return;
        kind.Listeners.Add(present.OnAdd().Subscribe(
            {this, [this, &kind, create](std::size_t, const Owner& owner) { Add(kind, owner, create(owner)); }}));
        kind.Listeners.Add(present.OnRemove().Subscribe(
            {this, [this, &kind](std::size_t, const Owner& owner) { Remove(kind, owner); }}));
        for (const Owner& owner : present.Items()) Add(kind, owner, create(owner));
    }
    void Add(Kind& kind, const void* owner, std::shared_ptr<IHealthObject> of) {
        if (of == nullptr || kind.Numbers.contains(owner)) return;
        constexpr float DistanceToHide = 50;  // m
        auto shown = MakeShared<NumericHealthBarViewModel>();
        const auto copy = [&]<class T>(IReadOnlyReactiveProperty<T>& from, ReactiveProperty<T>& to) {
            of->StoreListener(from.Subscribe({shown.get(), [&to](const T& value) { to.SetValue(value); }}));
        };
        copy(of->MaxHealth(), shown->MaxHealth);
        copy(of->CurrentHealth(), shown->Health);
        copy(of->Position(), shown->Position);
        shown->DistanceToHide.SetValue(DistanceToHide);
        if (const IUnit* player = _playerProvider->Player())
            shown->PlayerTransform.SetValue(player->Body()->Transform());
        _viewModel->Units.Add(shown);
        kind.Numbers[owner] = {std::move(of), std::move(shown)};
    }
    void Remove(Kind& kind, const void* owner) {
        const auto found = kind.Numbers.find(owner);
        if (found == kind.Numbers.end()) return;
        const Number number = found->second;
        kind.Numbers.erase(found);
        _viewModel->Units.Remove(number.Shown);
        number.Of->Dispose();
    }

    IWindowProvider* _windowProvider;
    IPlayerProvider* _playerProvider;
    INumericHealthBarCheatOptions* _numericHealthBarCheatOptions;
    ICarVehicleProvider* _carVehicleProvider;
    IHealthObjectFactory* _healthObjectFactory;
    INpcProvider* _npcProvider;
    IDestroyableProvider* _destroyableProvider;
    NumericHealthBarSetPopupViewModel* _viewModel = nullptr;
    Ref<Camera> _camera;
    Kind _cars, _units, _barrels;
};

}  // namespace

BINDING(NumericHealthBarSetViewMediator) { builder.BindInterfacesTo<NumericHealthBarSetViewMediator>(); }

}  // namespace game
