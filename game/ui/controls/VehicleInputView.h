#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/controls/HoldPanel.h"
#include "game/ui/controls/Joystick.h"
#include "game/ui/controls/SkillInputView.h"
#include "game/vehicles/IVehicleWeapon.h"

namespace game {

/// Pedals, steering and the speedometer. Every frame it gives the model the player's steering and throttle.
class VehicleInputView : public ComponentViewBase<VehicleInputViewModel> {
public:
    float GetHorizontal() const;  // -1 left to 1 right
    float GetVertical() const;    // -1 back to 1 forward

protected:
    void Bindings(Binder& bind, VehicleInputViewModel& model) override;
    void OnBind() override;
    void OnLateUpdate() override;

private:
    static constexpr const char* SpeedPostfix = "<size=48px> mph";
    void OnActiveChanged(bool isActive);
    void OnStartReload(float duration);
    void ShowAim();
    Routine ShowReload(float duration);

    FloatingJoystick* joystick = nullptr;
    Vector2 joystickInitialPosition{325};
    Vector2 joystickRotationRange{-90, 90};  // degrees of the wheel at full right and full left
    Transform* joystickWheelIcon = nullptr;
    Ref<SkillInputView> attackButton;  // the one used on foot; it moves here in an armed car
    Vector2 attackButtonPosition{0}, attackButtonInVehiclePosition{0};
    HoldPanel* forwardPanel = nullptr;
    HoldPanel* reversePanel = nullptr;
    HoldPanel* breakPanel = nullptr;
    HoldPanel* leftPanel = nullptr;
    HoldPanel* rightPanel = nullptr;
    Text* speed = nullptr;
    Image* speedometerGreen = nullptr;
    Image* speedometerWhite = nullptr;
    Transform* gunSight = nullptr;  // where the barrel points: it turns more slowly than the player looks
    Image* reloadRing = nullptr;    // around gunSight, until the next shot is loaded
    Ref<const IVehicleWeapon> _weapon;
    Transform* OutOfCarButton = nullptr;
    Image* OutCarImage = nullptr;
    Sprite OutCarIcon, ResetCarIcon;
    float _maxSpeed = 1;
    bool _useJoystick = false;
    ICoroutineContainer* _reloadRoutine = nullptr;
    DESCRIBED(VehicleInputView)
};

}  // namespace game
