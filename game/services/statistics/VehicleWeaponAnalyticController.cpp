#include "engine/base/Math.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/statistics/EventData.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicleWeapon.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {
namespace {

/// Reports how long the player used a vehicle's weapon, and how often he fired it.
class VehicleWeaponAnalyticController final : public Implements<IInitializable, IDisposable> {
public:
    explicit VehicleWeaponAnalyticController(IPlayerProvider* playerProvider) : _playerProvider(playerProvider) {}
    void Initialize() override { WaitForPlayer().Forget(); }
    void Dispose() override {
        _tokenSource.Cancel();
        _disposables.Clear();
        Leave();
    }

private:
    Task<> WaitForPlayer() {
        const Ref<IUnit> player = co_await _playerProvider->GetPlayerAsync(_tokenSource.Token());
        if (!player) co_return;
        _playerProvider->OnSpawnPlayer().Add({this, &VehicleWeaponAnalyticController::Follow});
        Follow(player.Get());
    }
    void Follow(IUnit* player) {
        _disposables.Clear();
        _disposables.Add(player->State()->Attributes()->Subscribe(
            UnitAttributesUtility::InVehicle, {this, &VehicleWeaponAnalyticController::OnInVehicle}));
    }
    void OnInVehicle(bool isInVehicle, IUnit* player) {
        if (!isInVehicle) return Report();
        Leave();
        _weapon = UnitVehicleUtility::GetVehicleWeapon(player);
        if (_weapon == nullptr) return;
        _enterTime = Clock::Time();
        _shots = _weapon->OnShoot().Subscribe({this, &VehicleWeaponAnalyticController::CountShot});
        Analytics::SendAdjustEvent(_weapon->Name() + "_Enter");
    }
    void Report() {
        if (_weapon == nullptr) return;
        Analytics::SendAdjustEvent(_weapon->Name() + "_Exit", {{"Duration", RoundHalfEven(Clock::Time() - _enterTime)},
                                                               {"Shoots", static_cast<float>(_shootsCount)}});
        Leave();
    }
    void Leave() {
        _shots.End();
        _weapon = nullptr;
        _enterTime = 0;
        _shootsCount = 0;
    }
    void CountShot() { ++_shootsCount; }

    IPlayerProvider* _playerProvider;
    CancellationSource _tokenSource;
    Subscriptions _disposables;
    IVehicleWeapon* _weapon = nullptr;
    Subscription _shots;
    float _enterTime = 0;  // s of game time
    int _shootsCount = 0;
};

}  // namespace

BINDING(VehicleWeaponAnalyticController) { builder.BindInterfacesTo<VehicleWeaponAnalyticController>(); }

}  // namespace game
