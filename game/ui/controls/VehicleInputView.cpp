/*
 * Carries the player's driving input to the view model and shows the model's state on the widgets.
 * Bindings and OnBind connect model values and events to the controls, while OnLateUpdate goes the
 * other way: each frame it reads the steering and pedals, writes Direction, turns the wheel icon
 * and moves the gun sight. The sight follows the weapon that OnBind stores. Reload progress runs
 * as a coroutine in a container from CoroutineRunnerRoot, so it checks after each wait that the
 * view still exists.
 */
#include "game/ui/controls/VehicleInputView.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiTransform.h"
#include "game/common/CameraUtility.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {

DESCRIBE(HoldPanel)
DESCRIBE(VehicleInputView, joystick, joystickInitialPosition, joystickRotationRange, joystickWheelIcon, attackButton,
         attackButtonPosition, attackButtonInVehiclePosition, forwardPanel, reversePanel, breakPanel, leftPanel,
         rightPanel, speed, speedometerGreen, speedometerWhite, gunSight, reloadRing, OutOfCarButton, OutCarImage,
         OutCarIcon, ResetCarIcon)

void VehicleInputView::Bindings(Binder& bind, VehicleInputViewModel& model) {
    bind(model.IsActive, {this, &VehicleInputView::OnActiveChanged});
    // The floor of 1 keeps the speed handler below from dividing by zero.
    bind(model.VehicleMaxSpeed, {this, [this](float maxSpeed) { _maxSpeed = std::max(1.0f, maxSpeed); }});
    bind(model.VehicleSpeed, {this, [this](int value) {
                                  speed->SetNumber("", value, SpeedPostfix);
                                  // Top speed fills half of each image: with a maximum of 120, a
                                  // speed of 60 gives 0.25 and 120 gives 0.5.
                                  const float amount = static_cast<float>(value) * 0.5f / _maxSpeed;
                                  speedometerGreen->SetAmount(amount);
                                  speedometerWhite->SetAmount(amount);
                              }});
    bind(model.UseJoystick, {this, [this](bool useJoystick) {
                                 joystick->Object().SetActive(useJoystick);
                                 leftPanel->Object().SetActive(!useJoystick);
                                 rightPanel->Object().SetActive(!useJoystick);
                                 // GetHorizontal reads this flag, so steering comes from whichever
                                 // control is on screen.
                                 _useJoystick = useJoystick;
                             }});
    bind(model.ReplaceOutCarToResetCar,
         {this, [this](bool resets) { OutCarImage->SetSprite(resets ? ResetCarIcon : OutCarIcon); }});
    bind(model.IsHideOutCarButton, {this, [this](bool isHidden) { OutOfCarButton->Object().SetActive(!isHidden); }});
}
void VehicleInputView::OnBind() {
    joystick->SetInitialAnchoredPosition(joystickInitialPosition);
    _binder(breakPanel->IsHold(), {this, [this](bool isHeld) { ViewModel()->IsBreak.SetValue(isHeld); }});
    _binder(ViewModel()->OnStartReload, {this, &VehicleInputView::OnStartReload});
    _binder(ViewModel()->SetWeapon, {this, [this](const IVehicleWeapon* weapon) { _weapon = weapon; }});
}

void VehicleInputView::OnActiveChanged(bool isActive) {
    // Read here rather than bound, so the model has to set VehicleHasWeapon before IsActive
    // changes.
    const bool hasWeapon = ViewModel()->VehicleHasWeapon.Value();
    Object().SetActive(isActive);
    if (attackButton) {
        attackButton->GetTransform().AsUi()->AnchoredPosition =
            isActive ? attackButtonInVehiclePosition : attackButtonPosition;
        // On foot the button is shown regardless of the car; inside, only an armed car keeps it.
        attackButton->Object().SetActive(!isActive || hasWeapon);
    }
    breakPanel->Object().SetActive(!hasWeapon);
}

float VehicleInputView::GetHorizontal() const {
    if (_useJoystick) return joystick->Horizontal();
    // Holding both sides gives 1 - 1 = 0, straight ahead.
    return static_cast<float>(rightPanel->IsHold().Value()) - static_cast<float>(leftPanel->IsHold().Value());
}
float VehicleInputView::GetVertical() const {
    // Forward wins when both pedals are held.
    return forwardPanel->IsHold().Value() ? 1.0f : reversePanel->IsHold().Value() ? -1.0f : 0.0f;
}
void VehicleInputView::OnLateUpdate() {
    const float aside = GetHorizontal();
    ViewModel()->Direction.SetValue({aside, GetVertical()});
    // Flipped because the range starts at full right: with -90 to 90, steering 1 gives 0 and -90
    // degrees, 0 gives 0.5 and no turn, -1 gives 1 and 90 degrees.
    const float left = 1 - std::clamp((aside + 1) / 2, 0.0f, 1.0f);
    joystickWheelIcon->SetLocalRotation(
        FromEuler({0, 0, glm::mix(joystickRotationRange.x, joystickRotationRange.y, left)}));
    ShowAim();
}
void VehicleInputView::ShowAim() {
    const Camera* camera = _weapon ? CameraUtility::Main() : nullptr;
    // Without a weapon or a camera, z stays 0 and the test below hides the sight.
    const Vector3 place = camera == nullptr ? Vector3{0} : camera->WorldToScreen(_weapon->AimedPlace());
    gunSight->Object().SetActive(place.z > 0);
    if (place.z > 0) gunSight->AsUi()->PlaceAt(Vector2(place));
}

void VehicleInputView::OnStartReload(float duration) {
    if (_reloadRoutine == nullptr) _reloadRoutine = CoroutineRunnerRoot::Instance().GetContainer();
    _reloadRoutine->Start(ShowReload(duration));
}
Routine VehicleInputView::ShowReload(float duration) {
    constexpr float Burst = 0.5f;  // s; with a shorter reload the gun fires continuously
    const Ref<VehicleInputView> self = this;
    const Ref<SkillInputView> button = attackButton;
    reloadRing->Object().SetActive(duration > Burst);
    if (button) button->SetIsActive(true);
    // The view is tested before its members are touched again. A zero duration skips the loop, so
    // it never becomes a divisor.
    for (float time = 0; self && time < duration; time += Clock::Delta()) {
        reloadRing->SetAmount(time / duration);
        if (button) button->SetFillProgress(time / duration);
        co_await NextFrame{};
    }
    if (!self) co_return;
    reloadRing->Object().SetActive(false);
    if (button) button->SetIsActive(false);
}

}  // namespace game
