#include "game/vehicles/testdrive/CarStateUI.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Gradient.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/Settings.h"
#include "game/vehicles/simulation/VehicleDriveReceiver.h"

namespace game {

DESCRIBE_DERIVED(CarStateUI, InitializePlayer, UpdateSpeedTime, CurrentSpeedText, CurrentGearText, MeasurementUnits,
                 GearCircleImage, ArrowImage, FillTachometrImage, ArrowRotateTransform, ZeroRpmArrowAngle,
                 MaxRpmArrowAnle, ZeroRpmFill, MaxRpmFill, LowRpmColor, MediumRpmColor, HighRpmColor, ChangeColorSpeed,
                 TurboStateGO, TurboArrowTransform, ZeroTurboAngle, MaxTurboAngle, BoostStateGO, BoostFillImage,
                 ZeroBoostFillAmount, MaxBoostFillAmount, ABSIcon, HandbrakeIcon, WheelImageRef, EngineImage,
                 FullHPPartColor, HightHPPartColor, LowHPPartColor, DeadPartColor, MaxLocalDistanceBetweenWheels,
                 RoomForPedals)
DESCRIBE(DisappearingText, Text, DisappearTime, Action)

void CarStateUI::OnCreated() {
    const bool inMiles = B::GameSettings().EnumMeasurementSystem == MeasurementSystem::Mile;
    MeasurementUnits->SetText(std::string(inMiles ? "mph" : "kmh"));
    if (GameSettings::IsMobilePlatform()) GetTransform().AsUi()->AnchoredPosition.x -= RoomForPedals;
}

bool CarStateUI::Initialize(VehicleController* vehicle) {
    if (!InitializePlayer::Initialize(vehicle)) return false;
    const CarController* car = Car();
    TurboStateGO->Object().SetActive(car != nullptr && car->Engine.EnableTurbo);
    BoostStateGO->Object().SetActive(car != nullptr && car->Engine.EnableBoost);
    DrawWheels();
    const bool showsEngine = car != nullptr && car->EngineDamageableObject;
    EngineImage->Object().SetActive(showsEngine);
    if (showsEngine) Watch(*car->EngineDamageableObject, *EngineImage);
    HandbrakeIcon->SetAlpha(0);
    ABSIcon->SetAlpha(0);
    return true;
}
void CarStateUI::Uninitialize() {
    _healthListeners.Clear();
    for (const Ref<Image>& image : _wheelImages) {
        if (image) image->Object().Destroy();
    }
    _wheelImages.clear();
    InitializePlayer::Uninitialize();
}

// ---- damage

void CarStateUI::DrawWheels() {
    float farthest = 0;
    for (const Ref<VehicleDriveReceiver>& wheel : Vehicle()->DriveReceivers) {
        const Vector3 place = wheel->LocalPositionOnAwake();
        farthest = std::max(farthest, Length(OnGround(place)));
    }
    WheelImageRef->Object().SetActive(false);
    for (const Ref<VehicleDriveReceiver>& wheel : Vehicle()->DriveReceivers) {
        SceneObject* copy = SceneObject::Clone(WheelImageRef->Object(), WheelImageRef->GetTransform().Parent());
        copy->SetName(WheelImageRef->Object().Name() + "_" + std::to_string(_wheelImages.size()));
        const Vector3 place = wheel->LocalPositionOnAwake();
        if (farthest > 0) {
            copy->GetUiTransform()->AnchoredPosition = OnGround(place) * (MaxLocalDistanceBetweenWheels / farthest);
        }
        copy->SetActive(true);
        _wheelImages.emplace_back(copy->Get<Image>());
        Watch(*wheel, *_wheelImages.back());
    }
}
void CarStateUI::Watch(DamageableObject& part, Image& image) {
    _healthListeners.Add(part.OnChangeHealthAction().Subscribe(
        {&image, [this, &part, &image](float) { OnChangeHealthPart(part, image); }}));
    OnChangeHealthPart(part, image);
}
void CarStateUI::OnChangeHealthPart(const DamageableObject& part, Image& image) const {
    const float health = part.HealthPercent();
    image.SetColor(health >= 1   ? FullHPPartColor
                   : health <= 0 ? DeadPartColor
                                 : Lerp(LowHPPartColor, HightHPPartColor, health));
}

// ---- instruments

void CarStateUI::OnUpdate() {
    if (!IsInitialized() || Vehicle() == nullptr) return;
    ShowSpeed();
    if (Car() == nullptr) return;
    ShowGear();
    ShowRevs();
    ShowGauges();
}

void CarStateUI::ShowSpeed() {
    _updateSpeedTimer -= Clock::Delta();
    if (_updateSpeedTimer > 0) return;
    _updateSpeedTimer = UpdateSpeedTime;
    CurrentSpeedText->SetNumber("", RoundHalfEven(Vehicle()->SpeedInHour()));
}
void CarStateUI::ShowGear() {
    const int gear = Car()->InChangeGear() ? 0 : Car()->CurrentGear();
    const std::string text = gear < 0 ? "R" : gear == 0 ? "N" : std::to_string(gear);
    if (CurrentGearText->GetText() != text) CurrentGearText->SetText(text);
}

void CarStateUI::ShowRevs() {
    const CarController& car = *Car();
    _rpmPercent = Lerp(_rpmPercent, car.EngineRPM() / car.MaxRPM(), Clock::Delta() * 15);
    ArrowRotateTransform->SetLocalRotation(AngleAxis(Lerp(ZeroRpmArrowAngle, MaxRpmArrowAnle, _rpmPercent), {0, 0, 1}));
    FillTachometrImage->SetAmount(Lerp(ZeroRpmFill, MaxRpmFill, _rpmPercent));

    const float left = car.Engine.CutOffRPM - car.EngineRPM();
    const RpmState state = left < 300 ? RpmState::High : left < 1500 ? RpmState::Medium : RpmState::Low;
    if (state == _currentRpmState) return;
    _currentRpmState = state;
    _setColor.Stop();
    _setColor = ChangeColor(state == RpmState::High     ? HighRpmColor
                            : state == RpmState::Medium ? MediumRpmColor
                                                        : LowRpmColor);
    _setColor.Start(*this);
}
Routine CarStateUI::ChangeColor(Color to) {
    const Color text = CurrentGearText->Color, circle = GearCircleImage->Color, arrow = ArrowImage->Color;
    for (float share = 0; share < 1; co_await NextFrame{}) {
        share = Clamp01(share + Clock::Delta() * ChangeColorSpeed);
        CurrentGearText->SetColor(Lerp(text, to, share));
        GearCircleImage->SetColor(Lerp(circle, to, share));
        ArrowImage->SetColor(Lerp(arrow, to, share));
    }
}

void CarStateUI::ShowGauges() {
    const CarController& car = *Car();
    if (car.Engine.EnableTurbo) {
        TurboArrowTransform->SetLocalRotation(
            AngleAxis(Lerp(ZeroTurboAngle, MaxTurboAngle, car.CurrentTurbo()), {0, 0, 1}));
    }
    if (car.Engine.EnableBoost) {
        BoostFillImage->SetAmount(
            Lerp(ZeroBoostFillAmount, MaxBoostFillAmount, car.BoostAmount() / car.Engine.BoostAmount));
    }
    const auto show = [](Image& icon, bool isOn) {
        icon.SetAlpha(isOn ? 1 : MoveTowards(icon.Color.A, 0, Clock::Delta() * 10));
    };
    show(*HandbrakeIcon, car.InHandBrake());
    show(*ABSIcon, car.AbsIsActive());
}

// ---- hints

void DisappearingText::OnTriggerEntered(Collider& /*own*/, Collider& /*other*/) {
    if (Action == 0) Begin();
}
void DisappearingText::OnTriggerLeft(Collider& /*own*/, Collider& /*other*/) {
    if (Action == 1) Begin();
}
void DisappearingText::Begin() {
    if (_disappear.IsRunning()) return;
    _disappear = Disappear();
    _disappear.Start(*this);
}
Routine DisappearingText::Disappear() {
    for (float left = DisappearTime; left > 0; left -= Clock::Delta()) {
        Text->SetAlpha(left / DisappearTime);
        co_await NextFrame{};
    }
    Object().Destroy();
}

}  // namespace game
