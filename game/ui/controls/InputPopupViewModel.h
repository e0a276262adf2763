#pragma once
#include <memory>
#include <string>

#include "engine/base/Owned.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/common/input/InputActionId.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/crosshair/CrosshairConfig.h"

namespace game {
using namespace engine;

class IVehicleWeapon;

enum class SkillCooldownType { None, Cooldown, Charges, Ultimate, PassiveCooldown };
DESCRIBE_ENUM(SkillCooldownType, None, Cooldown, Charges, Ultimate, PassiveCooldown)
struct SkillInputViewModel : ComponentViewModelBase {
    ReactiveProperty<SkillCooldownType> CooldownType;
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<bool> IsActive;
    ReactiveProperty<bool> IsActiveCooldown;
    ReactiveProperty<bool> IsVisible;
    NotifyCommand<float, float> SetCooldown;   // progress, total seconds
    NotifyCommand<float, float> SetCharges;    // progress, maximum charges
    NotifyCommand<float> SetFillProgress;      // 0 to 1
    NotifyCommand<float, float> SetStartData;  // current charges, maximum charges
};

struct WeaponInputViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsEquippedWeapon;  // a firearm
    ReactiveProperty<bool> IsAim;
    ActionCommand OnPressAim;
    NotifyCommand<float> OnStartReload;  // s
    NotifyCommand<std::shared_ptr<SkillInputViewModel>> SetPunchSkill;
    NotifyCommand<int, int> SetAmmo;                                               // in the clip, the clip's capacity
    NotifyCommand<float> UpdateCrosshairScale;                                     // how far shots spread, 0 to 1
    NotifyCommand<bool, bool> ModifyCrosshair;                                     // a shot hit: in the head, killed
    NotifyCommand<const CrosshairWeaponConfig*, float, int> SetCrosshairSettings;  // seconds to settle, clip's capacity
    NotifyCommand<const CrosshairHitConfig*> SetCrosshairHitSettings;
    bool IsManualAimingAvailable = false;
    bool IsReloadingOnCrosshair = false;  // shown there as well as on the button
};

struct QuickSlotViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsVisible;
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<game::InputActionId> InputActionId;  // what a press does
    ReactiveProperty<bool> IsSelected;
    ReactiveProperty<bool> IsAmmoEnabled;
    NotifyCommand<int, int> SetAmmo;  // in the clip, in reserve
    std::string Id;                   // the weapon's; empty: bare hands
};
struct QuickSlotListViewModel : ComponentViewModelBase {
    ReactiveCollection<std::shared_ptr<QuickSlotViewModel>> Slots;
    ReactiveProperty<bool> HasChoice;  // there are several
};

struct VehicleInputViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsActive;
    ReactiveProperty<float> VehicleMaxSpeed;
    ReactiveProperty<int> VehicleSpeed;
    ReactiveProperty<Vector2> Direction;  // x: steering, y: throttle; set by the view
    ReactiveProperty<bool> IsBreak;       // the brake is held; set by the view
    ReactiveProperty<bool> UseJoystick;
    ReactiveProperty<bool> ReplaceOutCarToResetCar;
    ReactiveProperty<bool> IsHideOutCarButton;
    ReactiveProperty<bool> VehicleHasWeapon;
    NotifyCommand<const IVehicleWeapon*> SetWeapon;  // the one whose aim is shown; nullptr: none
    NotifyCommand<float> OnStartReload;              // s
};

/// All controls for moving and fighting.
struct InputPopupViewModel : PopupViewModelBase {
    std::shared_ptr<VehicleInputViewModel> VehicleInput = MakeShared<VehicleInputViewModel>();
    std::shared_ptr<game::WeaponInputViewModel> WeaponInputViewModel = MakeShared<game::WeaponInputViewModel>();
    std::shared_ptr<QuickSlotListViewModel> QuickSlots = MakeShared<QuickSlotListViewModel>();
    ReactiveProperty<Vector2> JoystickPosition;  // where the movement stick rests
    ReactiveProperty<bool> EnableCarInButton;
    ReactiveProperty<bool> IsPerformanceTrackingDataEnabled;
    ReactiveProperty<bool> IsOnVehicle;
    ReactiveProperty<std::string> PerformanceTrackingData;
    ReactiveProperty<bool> IsActiveJump;
    ReactiveProperty<bool> IsActiveEnergy;
    ReactiveProperty<float> Energy;  // 0 to 1
    ReactiveProperty<bool> EnableActionButtons{true};
    ReactiveProperty<bool> IsHandsSlotAvailable{true};  // the slots begin with bare hands
    ActionCommand Clear;
    ActionCommand SetJoystickEnabled;
    ActionCommand SetJoystickDisabled;
};

}  // namespace game
