#include <string_view>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CommonViews.h"
#include "game/ui/popups/settings/SettingsToggleView.h"

namespace game {
namespace {

using Model = ShooterSettingsPopupViewModel;

/// Pages of switches and sliders, each named after what it shows.
class ShooterSettingsPopupView : public PopupViewBase<Model> {
protected:
    void Bindings(Binder& bind, Model& model) override {
        _tabs = tabs->Object().GetAllInChildren<Button>(true);
        _presets = presets->Object().GetAllInChildren<Button>(true);
        bind(model.SettingsType, {this, [this](TestWeaponSettingsType type) {
                                      for (std::size_t i = 0; i < _tabs.size(); ++i) {
                                          const bool isCurrent = static_cast<int>(type) == static_cast<int>(i);
                                          Highlight(*_tabs[i], isCurrent);
                                          _tabs[i]->SetInteractable(!isCurrent);
                                          pages->Child(static_cast<int>(i))->Object().SetActive(isCurrent);
                                      }
                                  }});
        bind(model.PresetType, {this, [this](PresetTypeUI type) {
                                    for (std::size_t i = 0; i + 1 < _presets.size(); i += 2) {
                                        Highlight(*_presets[i], static_cast<int>(type) == static_cast<int>(i / 2));
                                    }
                                }});
        bind(backButton, model.Back);
    }
    void OnBind() override {
        for (std::size_t i = 0; i < _tabs.size(); ++i) {
            OnClick(*_tabs[i],
                    [this, i] { ViewModel()->SettingsType.SetValue(static_cast<TestWeaponSettingsType>(i)); });
        }
        for (std::size_t i = 0; i + 1 < _presets.size(); i += 2) {  // one to choose the preset, one to reset it
            const auto type = static_cast<PresetTypeUI>(i / 2);
            OnClick(*_presets[i], [this, type] { ViewModel()->PresetType.SetValue(type); });
            OnClick(*_presets[i + 1], [this, type] { ViewModel()->ResetPreset.Execute(type); });
        }
        BindItems<SettingsToggleView>(s_toggles);
        BindItems<SliderView>(s_sliders);
    }
    void OnUnbind() override {
        for (SettingsToggleView* toggle : Object().GetAllInChildren<SettingsToggleView>(true)) toggle->Unbind();
        for (SliderView* slider : Object().GetAllInChildren<SliderView>(true)) slider->Unbind();
    }

private:
    template <class Item> struct Row {
        std::string_view Name;
        Item Model::*Part;
    };
#define ROW(name) \
    { #name, &Model::name }
    static constexpr Row<Model::Toggle> s_toggles[] = {
        ROW(AutoShoot),          ROW(AutoShootThroughWalls), ROW(AutoReload),
        ROW(AutoShootToNpc),     ROW(LockOnTarget),          ROW(AimToTarget),
        ROW(LeaveTargetBlocker), ROW(SprintByDefault),       ROW(AlwaysStrafeWithWeapon),
        ROW(KorvexHipShooting),  ROW(HardAimingToTarget),    ROW(ChangeNormalModePreset)};
    static constexpr Row<Model::Slider> s_sliders[] = {ROW(LockOnTargetForce),
                                                       ROW(AimToTargetAssistForce),
                                                       ROW(LeaveTargetBlockerForce),
                                                       ROW(FreeMoveScale),
                                                       ROW(StrafeMoveScale),
                                                       ROW(DecreaseThreatAfterReload),
                                                       ROW(IncreaseThreatWhenClipEmpty),
                                                       ROW(ThreatToStartSaveLifeGoal),
                                                       ROW(ShootDelayAfterStartAiming),
                                                       ROW(AimToTargetSpeed),
                                                       ROW(WeaponDamageMultiplier),
                                                       ROW(CameraSensitivityOnEnemyMultiplier),
                                                       ROW(DistanceContributionToClosestTarget),
                                                       ROW(DefaultHorizontalCameraSpeed),
                                                       ROW(DefaultVerticalCameraSpeed),
                                                       ROW(AimHorizontalCameraSpeed),
                                                       ROW(AimVerticalCameraSpeed)};
#undef ROW
    template <class View, class Rows> void BindItems(const Rows& rows) {
        for (View* view : pages->Object().GetAllInChildren<View>(true)) {
            for (const auto& row : rows) {
                if (row.Name == view->Object().Name()) view->Bind(ViewModel()->*row.Part);
            }
            if (view->ViewModel() == nullptr) {
                throw InvalidOperationError("There is no setting " + view->Object().Name());
            }
        }
    }
    template <class Call> void OnClick(Button& button, Call call) {
        _binder.Keep(button.OnClick().Subscribe({this, call}));
    }
    static void Highlight(const Button& button, bool isCurrent) {
        button.Object().GetInChildren<Text>(true)->SetColor({1, 1, 1, isCurrent ? 1 : 0.25f});
    }

    Transform* tabs = nullptr;
    Transform* pages = nullptr;    // in the order of the tabs
    Transform* presets = nullptr;  // two buttons for each
    Button* backButton = nullptr;
    std::vector<Button*> _tabs, _presets;
    DESCRIBED(ShooterSettingsPopupView)
};
DESCRIBE(ShooterSettingsPopupView, tabs, pages, presets, backButton)
const ViewRegistration<ShooterSettingsPopupView> s_view{"ShooterSettingsPopupView"};

}  // namespace
}  // namespace game
