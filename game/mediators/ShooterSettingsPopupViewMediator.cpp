#include <algorithm>

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/input/IInputService.h"
#include "game/common/input/InputActionId.h"
#include "game/common/log/DevLogs.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/common/time/ITimeScaleService.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/popups/settings/SettingsPopupViewModel.h"
#include "game/units/UnitUtils.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

using Model = ShooterSettingsPopupViewModel;
using Settings = DevelopmentSettings;

struct ToggleRow {
    Model::Toggle Model::*Toggle;
    bool& (*Setting)();
};
struct SliderRow {
    Model::Slider Model::*Slider;
    float& (*Setting)();
    Vector2 Range;
    bool IsWritten = true;     // dragging the slider changes the setting
    bool MovesPlayer = false;  // the player's movement must be updated
    float Unit = 1;  // slider value to setting: the camera turns in degrees per pixel, vertically in negative ones
};

#define SETTING(group, field) []() -> auto& { return Settings::group().field; }
constexpr ToggleRow s_toggles[] = {
    {&Model::AutoShoot, SETTING(Weapon, autoShoot)},
    {&Model::AutoShootThroughWalls, SETTING(Weapon, autoShootThroughWalls)},
    {&Model::AutoReload, SETTING(Weapon, autoReload)},
    {&Model::AutoShootToNpc, SETTING(Weapon, autoShootToNpc)},
    {&Model::LockOnTarget, SETTING(Weapon, lockOnTarget)},
    {&Model::AimToTarget, SETTING(Weapon, aimToTarget)},
    {&Model::LeaveTargetBlocker, SETTING(Weapon, leaveTargetBlocker)},
    {&Model::SprintByDefault, SETTING(Player, sprintByDefault)},
    {&Model::AlwaysStrafeWithWeapon, SETTING(Player, alwaysStrafeWithWeapon)},
    {&Model::KorvexHipShooting, SETTING(HipShooting, isKorvexHipShooting)},
    {&Model::HardAimingToTarget, SETTING(HipShooting, isHardAimingToTarget)},
};
constexpr SliderRow s_sliders[] = {
    {&Model::LockOnTargetForce, SETTING(Weapon, lockOnTargetForce), {0, 3}},
    {&Model::AimToTargetAssistForce, SETTING(Weapon, aimToTargetForce), {0, 2}},
    {&Model::LeaveTargetBlockerForce, SETTING(Weapon, leaveTargetBlockerForce), {0, 2}},
    {&Model::FreeMoveScale, SETTING(Player, freeMoveScale), {1, 3}, true, true},
    {&Model::StrafeMoveScale, SETTING(Player, strafeMoveScale), {1, 3}, true, true},
    {&Model::DecreaseThreatAfterReload, SETTING(AI, decreaseThreatAfterReload), {0, 1}, false},
    {&Model::IncreaseThreatWhenClipEmpty, SETTING(AI, increaseThreatForEmptyClip), {0, 1}, false},
    {&Model::ThreatToStartSaveLifeGoal, SETTING(AI, changeGoalToSaveThreatValue), {0, 1}, false},
    {&Model::ShootDelayAfterStartAiming, SETTING(Weapon, shootDelayAfterStartAiming), {0, 1}},
    {&Model::AimToTargetSpeed, SETTING(HipShooting, aimToTargetSpeed), {0, 100}},
    {&Model::WeaponDamageMultiplier, SETTING(Weapon, weaponDamageMultiplier), {0, 4}},
    {&Model::CameraSensitivityOnEnemyMultiplier, SETTING(Weapon, cameraSensitivityOnEnemyMultiplier), {0, 1}},
    {&Model::DistanceContributionToClosestTarget, SETTING(Weapon, distanceContributionToClosestTarget), {0, 1}},
    {&Model::DefaultHorizontalCameraSpeed,
     SETTING(Camera, defaultSensitivity.Horizontal),
     {0, 1000},
     true,
     false,
     0.001f},
    {&Model::DefaultVerticalCameraSpeed, SETTING(Camera, defaultSensitivity.Vertical), {0, 1000}, true, false, -0.001f},
    {&Model::AimHorizontalCameraSpeed, SETTING(Camera, aimSensitivity.Horizontal), {0, 1000}, true, false, 0.001f},
    {&Model::AimVerticalCameraSpeed, SETTING(Camera, aimSensitivity.Vertical), {0, 1000}, true, false, -0.001f},
};
#undef SETTING

PresetType TypeOfUi(PresetTypeUI presetTypeUI) {
    if (presetTypeUI == PresetTypeUI::Normal) return PresetType::Normal;
    if (presetTypeUI == PresetTypeUI::ManualAim) return PresetType::ManualAim;
    throw ArgumentOutOfRangeError("presetTypeUI");
}

/// Settings that developers tune while playing. The game keeps using its kind of preset, whichever one was edited.
class ShooterSettingsPopupViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    ShooterSettingsPopupViewMediator(IWindowProvider* windowProvider, IUINavigator* uiNavigator,
                                     IViewNavigationTrackingService* tracking, ITimeScaleService* timeScaleService,
                                     IPlayerProvider* playerProvider,
                                     IGameFeaturesConfiguration* gameFeaturesConfiguration, IInputService* inputService)
        : AlsoImplements(tracking),
          _windowProvider(windowProvider),
          _uiNavigator(uiNavigator),
          _timeScaleService(timeScaleService),
          _playerProvider(playerProvider),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _inputService(inputService) {}

    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<Model>(true);
        Follow(*_viewModel);
        _viewModel->Back.AddListener({this, &ShooterSettingsPopupViewMediator::GoBack});
        const auto onPresetType = [this](PresetTypeUI presetTypeUI) {
            Settings::SetPresetMode(TypeOfUi(presetTypeUI));
            Refresh();
        };
        _presetType = _viewModel->PresetType.Subscribe({this, onPresetType});
        const auto onReset = [this](PresetTypeUI presetTypeUI) {
            Settings::ResetPresetModeToDefault(TypeOfUi(presetTypeUI));
            Refresh();
        };
        _viewModel->ResetPreset.AddListener({this, onReset});
        _viewModel->ChangeNormalModePreset->Click.AddListener({this, [this] { SetMirelthLike(!IsMirelthLike()); }});
        for (const ToggleRow& row : s_toggles) {
            const auto onToggle = [this, &row] {
                row.Setting() = !row.Setting();
                Refresh();
            };
            (_viewModel->*row.Toggle)->Click.AddListener({this, onToggle});
        }
        SetMirelthLike(!_gameFeaturesConfiguration->IsKorvexLikePreset());
    }
    void Enable() override {
        ViewNavigationTrackingMediator::Enable();
        _viewModel->Show().Execute(nullptr);
        _currentGamePresetType = Settings::GetPresetMode();
        Settings::SaveChanges();
        _viewModel->PresetType.SetValue(_currentGamePresetType == PresetType::ManualAim ? PresetTypeUI::ManualAim
                                                                                        : PresetTypeUI::Normal);
        for (const SliderRow& row : s_sliders) {
            if (!row.IsWritten) continue;
            _disposables.Add(
                (_viewModel->*row.Slider)->Value.Subscribe({this, [this, &row](float value) { OnSlide(row, value); }}));
        }
        _disposables.Add(_inputService->GetState(InputActionId::Back)
                             ->OnPress()
                             .Subscribe({this, &ShooterSettingsPopupViewMediator::GoBack}));
        _timeScaleService->SetTimeScale(0);
        Refresh();
    }
    void Disable() override {
        _disposables.Clear();
        Settings::SetPresetMode(_currentGamePresetType);
        Settings::SaveChanges();
        ReportDifferences();
        ViewNavigationTrackingMediator::Disable();
        _timeScaleService->ResetTimeScale();
    }

private:
    void GoBack() { _uiNavigator->Back(); }
    static bool IsMirelthLike() {
        return DevelopmentSettingsStorage::NormalModePresetType() == NormalModePresetType::MirelthLike;
    }
    void SetMirelthLike(bool isMirelthLike) {
        Settings::SetNormalModePreset(isMirelthLike ? NormalModePresetType::MirelthLike
                                                    : NormalModePresetType::KorvexLike);
        Refresh();
    }
    void Refresh() {
        for (const ToggleRow& row : s_toggles) (_viewModel->*row.Toggle)->IsEnable.SetValue(row.Setting());
        for (const SliderRow& row : s_sliders) {
            const float value = row.Setting() / row.Unit;
            (_viewModel->*row.Slider)->Range.SetValue(row.Range);
            (_viewModel->*row.Slider)->Value.SetValue(value);
        }
        _viewModel->ChangeNormalModePreset->IsEnable.SetValue(IsMirelthLike());
    }
    /// A setting beyond the slider's range stays as it is until somebody moves the slider.
    void OnSlide(const SliderRow& row, float value) {
        float& setting = row.Setting();
        if (value == std::clamp(setting / row.Unit, row.Range.x, row.Range.y)) return;
        setting = value * row.Unit;
        IUnit* player = _playerProvider->Player();
        if (row.MovesPlayer && player != nullptr) UnitUtils::UpdateDebugSettings(player);
    }
    static void ReportDifferences() {
        std::string lines;
        for (const auto& row : DevelopmentSettingsStorage::GetDifferenceWithDefaultPresets()) {
            lines += row.Name + " = " + row.CurrentPresetValue + "; Default = " + row.DefaultPresetValue + "\n";
        }
        if (!lines.empty()) DevLogs::LogError("Presets are different from default presets:\n" + lines);
    }

    IWindowProvider* _windowProvider;
    IUINavigator* _uiNavigator;
    ITimeScaleService* _timeScaleService;
    IPlayerProvider* _playerProvider;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IInputService* _inputService;
    Model* _viewModel = nullptr;
    PresetType _currentGamePresetType = PresetType::Normal;  // when the window was opened
    Subscription _presetType;
    Subscriptions _disposables;
};

}  // namespace

BINDING(ShooterSettingsPopupViewMediator) { builder.BindInterfacesTo<ShooterSettingsPopupViewMediator>(); }

}  // namespace game
