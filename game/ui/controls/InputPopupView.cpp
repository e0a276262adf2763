#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/controls/Joystick.h"
#include "game/ui/controls/QuickSlotListView.h"
#include "game/ui/controls/VehicleInputView.h"
#include "game/ui/controls/WeaponInputView.h"

namespace game {
namespace {

/// All the on-screen controls.
class InputPopupView : public PopupViewBase<InputPopupViewModel> {
protected:
    void Bindings(Binder& bind, InputPopupViewModel& model) override {
        bind(model.JoystickPosition, {floatingJoystick, &FloatingJoystick::SetInitialAnchoredPosition});
        bind(model.EnableCarInButton, {this, [this](bool isShown) { _carInButton->Object().SetActive(isShown); }});
        bind(model.IsPerformanceTrackingDataEnabled,
             {this, [this](bool isShown) { _performanceTrackingData->Object().SetActive(isShown); }});
        bind(model.IsOnVehicle,
             {this, [this](bool isOnVehicle) { _nonVehiclePanels->Object().SetActive(!isOnVehicle); }});
        bind(model.PerformanceTrackingData,
             {this, [this](const std::string& data) { _performanceTrackingData->SetText(data); }});
        bind(model.IsActiveJump, {this, [this](bool isShown) { _jumpButtonContainer->Object().SetActive(isShown); }});
        bind(model.IsActiveEnergy, {this, [this](bool isActive) {
                                        _energyIcon->SetColor(isActive ? _activeEnergyColor : _inactiveEnergyColor);
                                    }});
        bind(model.Energy, {this, [this](float energy) {
                                _energyIcon->SetAmount(energy);
                                _energyIcon->GetTransform().Parent()->Object().SetActive(energy < 1);  // full: no news
                            }});
        bind(model.EnableActionButtons, {this, [this](bool isShown) {
                                             _actionButtonContainers->Object().SetActive(isShown);
                                             _weaponInputView->ShowFists(isShown);
                                         }});
        bind(model.Clear, {this, [this] { _weaponInputView->PunchButton().Unbind(); }});
    }
    void OnBind() override {
        InputPopupViewModel& model = *ViewModel();
        _weaponInputView->SetStickBackgrounds(simpleStickBackground, arrowStickBackground);
        _weaponInputView->Bind(model.WeaponInputViewModel);
        _quickSlotListView->Bind(model.QuickSlots);
        _vehicleInputView->Bind(model.VehicleInput);
    }
    void OnUnbind() override {
        _weaponInputView->Unbind();
        _quickSlotListView->Unbind();
        _vehicleInputView->Unbind();
    }

private:
    WeaponInputView* _weaponInputView = nullptr;
    VehicleInputView* _vehicleInputView = nullptr;
    QuickSlotListView* _quickSlotListView = nullptr;
    FloatingJoystick* floatingJoystick = nullptr;
    Transform* simpleStickBackground = nullptr;
    Transform* arrowStickBackground = nullptr;
    Text* _performanceTrackingData = nullptr;
    Transform* _carInButton = nullptr;
    Transform* _jumpButtonContainer = nullptr;
    Image* _energyIcon = nullptr;
    Color _activeEnergyColor, _inactiveEnergyColor;
    Transform* _nonVehiclePanels = nullptr;
    Transform* _actionButtonContainers = nullptr;
    DESCRIBED(InputPopupView)
};
DESCRIBE(InputPopupView, _weaponInputView, _vehicleInputView, _quickSlotListView, floatingJoystick,
         simpleStickBackground, arrowStickBackground, _performanceTrackingData, _carInButton, _jumpButtonContainer,
         _energyIcon, _activeEnergyColor, _inactiveEnergyColor, _nonVehiclePanels, _actionButtonContainers)
const ViewRegistration<InputPopupView> s_view{"InputPopupView"};

}  // namespace
}  // namespace game
