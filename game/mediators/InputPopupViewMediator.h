#pragma once
#include <memory>
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/camera/ICameraInputProxy.h"
#include "game/common/INeedInitialize.h"
#include "game/common/input/ButtonState.h"
#include "game/mediators/ViewMediator.h"

namespace game {

enum class EquipWeaponReason;
class ICameraSensitivityService;
class IConfigProviderService;
class IGameFeaturesConfiguration;
class IGameSettingsConfiguration;
class IInputService;
class IPerformanceTrackingMonitor;
class IPlayerProvider;
class IUnit;
class IVehicleCheatOptions;
class IVehicleWeapon;
class IWeaponInventoryService;
struct IWindowProvider;
struct CrosshairConfig;
struct DetectVehicleSignal;
struct InputPopupViewModel;
struct QuickSlotViewModel;
struct WeaponInputViewModel;
class PlayerWeaponController;
class SignalBus;
class TestWeapon;

/// Connects the controls on the screen to the player's hands, his guns, his car and the camera.
class InputPopupViewMediator final
    : public AlsoImplements<ViewMediator, INeedInitialize, ITickable, ICameraInputProvider> {
public:
    static constexpr int SlotCount = 9;  // hands and weapons, on the keys 1 to 9

    InputPopupViewMediator(IWindowProvider* windowProvider, IInputService* inputService,
                           IConfigProviderService* configProviderService, IPlayerProvider* playerProvider,
                           ICameraInputProxy* cameraInputProxy, IGameFeaturesConfiguration* gameFeaturesConfiguration,
                           IGameSettingsConfiguration* gameSettingsConfiguration,
                           IPerformanceTrackingMonitor* performanceTrackingMonitor,
                           IWeaponInventoryService* weaponInventoryService, SignalBus* signalBus,
                           IVehicleCheatOptions* vehicleCheatOptions,
                           ICameraSensitivityService* cameraSensitivityService);
    void Initialize() override;
    void Enable() override { EnableAsync().Forget(); }
    void Disable() override;
    void Tick() override;
    Vector2 Input() const override { return _input; }
    Vector2 ConsumeInput() override;

private:
    Task<> EnableAsync();
    void SetupQuickSlots();
    void OnSlotPressed(const QuickSlotViewModel& slot);
    void TakeNextSlot(int step);

    void OnRespawn(IUnit* player);
    void SetPlayer(IUnit* player);
    void SetupPunchButton();
    void OnVehicleChanged(bool isOnVehicle);
    void SeatVehicleWeapon(IVehicleWeapon* weapon);
    void OnVehicleReload(float duration);
    void OnVehicleAttack(ButtonState state);

    void SubscribeWeapons(IUnit& player);
    void UnsubscribeWeapons();
    void RefreshQuickSlots();
    void HideQuickSlots();
    void FillQuickSlots();
    QuickSlotViewModel* NextFreeSlot();
    void UpdateWeapon();
    void UpdateAmmo(int clip, int inventory);
    void OnReload(float seconds);
    void OnShoot();
    void OnEquip(TestWeapon* weapon);
    void OnSwitchWeapon(const std::string& from, const std::string& to, EquipWeaponReason reason);
    void OnAim();
    void OnDetectVehicle(const DetectVehicleSignal& signal);
    const CrosshairConfig& Crosshairs() const;

    IWindowProvider* _windowProvider;
    IInputService* _inputService;
    IConfigProviderService* _configProviderService;
    IPlayerProvider* _playerProvider;
    ICameraInputProxy* _cameraInputProxy;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IGameSettingsConfiguration* _gameSettingsConfiguration;
    IPerformanceTrackingMonitor* _performanceTrackingMonitor;
    IWeaponInventoryService* _weaponInventoryService;
    SignalBus* _signalBus;
    IVehicleCheatOptions* _vehicleCheatOptions;
    ICameraSensitivityService* _cameraSensitivityService;

    Subscriptions _listeners;        // while it is shown
    Subscriptions _playerListeners;  // to the present player
    Subscriptions _weaponListeners;  // to his guns
    Subscriptions _vehicleWeaponListeners;
    Subscription _carSpeedTracker;
    Subscriptions _slots;
    IUnit* _player = nullptr;
    InputPopupViewModel* _inputViewModel = nullptr;
    WeaponInputViewModel* _weaponInputViewModel = nullptr;
    QuickSlotViewModel* _currentQuickSlot = nullptr;
    int _quickSlotVisibleAmount = 0;
    PlayerWeaponController* _playerWeaponController = nullptr;
    bool _hasVehicleWeapon = false;
    Vector2 _input{0};  // the latest swipe, until the camera takes it
    CancellationSource _tokenSource;
};

}  // namespace game
