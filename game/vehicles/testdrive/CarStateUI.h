#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/vehicles/testdrive/InitializePlayer.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class DamageableObject;

/// Shows the state of the player's car: speed, gear, revs, turbo, boost and damage.
class CarStateUI : public InitializePlayer {
public:
    float UpdateSpeedTime = 0.1f;  // s between updates of the figure
    Ref<Text> CurrentSpeedText, CurrentGearText, MeasurementUnits;
    Ref<Image> GearCircleImage, ArrowImage, FillTachometrImage;
    Ref<Transform> ArrowRotateTransform;
    float ZeroRpmArrowAngle = 0, MaxRpmArrowAnle = 0;  // degrees
    float ZeroRpmFill = 0, MaxRpmFill = 1;
    Color LowRpmColor, MediumRpmColor, HighRpmColor;
    float ChangeColorSpeed = 10;  // 1/s
    // Only for cars that have these.
    Ref<Transform> TurboStateGO, TurboArrowTransform;
    float ZeroTurboAngle = 0, MaxTurboAngle = -90;
    Ref<Transform> BoostStateGO;
    Ref<Image> BoostFillImage;
    float ZeroBoostFillAmount = 0, MaxBoostFillAmount = 1;
    Ref<Image> ABSIcon, HandbrakeIcon;
    Ref<Image> WheelImageRef, EngineImage;  // the first one is copied for each wheel
    Color FullHPPartColor, HightHPPartColor, LowHPPartColor, DeadPartColor;
    float MaxLocalDistanceBetweenWheels = 20;  // canvas units from the centre to the farthest wheel
    float RoomForPedals = 0;                   // canvas units, on phones

    bool Initialize(VehicleController* vehicle) override;
    void Uninitialize() override;

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    enum class RpmState { Low, Medium, High };
    void DrawWheels();
    void Watch(DamageableObject& part, Image& image);
    void OnChangeHealthPart(const DamageableObject& part, Image& image) const;
    void ShowSpeed();
    void ShowGear();
    void ShowRevs();
    void ShowGauges();
    Routine ChangeColor(Color to);

    float _updateSpeedTimer = 0, _rpmPercent = 0;
    RpmState _currentRpmState = RpmState::Low;
    Routine _setColor;
    std::vector<Ref<Image>> _wheelImages;
    Subscriptions _healthListeners;

    DESCRIBED(CarStateUI)
};

/// Fades once, when something enters or leaves.
class DisappearingText : public Component {
public:
    Ref<engine::Text> Text;
    float DisappearTime = 3;  // s
    int Action = 0;           // 0: enters, 1: leaves

protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    void Begin();
    Routine Disappear();
    Routine _disappear;
    DESCRIBED(DisappearingText)
};

}  // namespace game
