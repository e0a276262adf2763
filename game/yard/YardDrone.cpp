// A drone that follows any car on a test drive, and a gate that ends the drive in another scene.
#include <cmath>
#include <optional>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/program/Application.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "engine/ui/Text.h"
#include "engine/ui/Windows.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/MathExtentions.h"
#include "game/vehicles/simulation/SceneField.h"
#include "game/vehicles/testdrive/CarStateUI.h"
#include "game/vehicles/testdrive/InitializePlayer.h"

namespace game {
namespace {

const CarController* CarOnTestDrive() {
    const auto* player = VehiclePlayerController::Instance();
    return player == nullptr ? nullptr : player->Car();
}

class YardDrone : public Component {
public:
    /// The signal sent to its remote control: each value is one byte.
    struct Signal {
        std::uint8_t Strength = 0;                       // 0..1, 1 beside the car
        std::uint8_t Aside = MathExtentions::ToByte(0);  // -1..1, left or right of the car
    };
    const Signal& Sent() const { return _sent; }
    float RotorAngle() const { return _rotorAngle; }

protected:
    void OnUpdate() override {
        const CarController* car = CarOnTestDrive();
        if (car == nullptr) {
            _target.reset();
            return;
        }
        const Vector3 target = car->Position() + Vector3{0, Height, 0}, before = _target.value_or(target);
        const Vector3 at =
            VectorExtentions::SuperSmoothLerp(GetTransform().Position(), before, target, Clock::Delta(), Haste);
        _target = target;
        _rotorAngle = MathExtentions::Repeat(_rotorAngle + RotorSpeed * Clock::Delta(), 0.0f, 360.0f);
        GetTransform().SetPose(at, AngleAxis(_rotorAngle, {0, 1, 0}));
        const Vector3 way = target - at;
        _sent.Strength = MathExtentions::ToByte01(1 - Length(way) / Range);
        _sent.Aside = MathExtentions::ToByte(Dot(Normalized(way), car->Rotation() * Vector3{1, 0, 0}));
    }

private:
    static constexpr float Range = 100;  // m, of its radio signal

    float Height = 3;                // m above the car
    float Haste = 4;                 // 1/s: a car at 10 m/s is 10 / Haste metres ahead of it
    float RotorSpeed = 900;          // degrees per second
    std::optional<Vector3> _target;  // in the last frame
    float _rotorAngle = 0;           // degrees
    Signal _sent;

    DESCRIBED(YardDrone)
};
DESCRIBE(YardDrone, Height, Haste, RotorSpeed)

/// Driving through it on a test drive starts another one, in the scene that it leads to.
class YardGate : public Component {
protected:
    void OnTriggerEntered(Collider&, Collider& other) override {
        const CarController* car = CarOnTestDrive();
        if (car == nullptr || other.Body() != &car->RB() || _isPassed) return;
        _isPassed = true;
        SceneLoading::Show(Next).Forget();
    }

private:
    SceneField Next;
    bool _isPassed = false;

    DESCRIBED(YardGate)
};
DESCRIBE(YardGate, Next)

/// A hint at the start of a test drive, which fades once the car has left its place.
class YardHint : public Component {
protected:
    void OnStart() override {
        _canvas = SceneObject::CreateCanvas("Hints");
        const SceneObject* window = Windows::Make(Application::IsPhone() ? "TestDriveHintForMobile" : "TestDriveHint",
                                                  &_canvas->GetTransform());
        Object().Get<DisappearingText>()->Text = window->GetInChildren<Text>();
    }
    void OnDestroyed() override {
        if (_canvas) _canvas->Destroy();
    }

private:
    Ref<SceneObject> _canvas;

    DESCRIBED(YardHint)
};
DESCRIBE(YardHint)

struct DroneAnswer {
    DESCRIBED(DroneAnswer)
    long signal = 0, aside = 0;  // per cent
    long rotor = 0;              // degrees
    bool follows = false;        // it is close enough to film
};
DESCRIBE(DroneAnswer, signal, aside, rotor, follows)

DroneAnswer DescribeDrone(IObjectResolver&, std::string_view) {
    const auto* drone = Scene::FindFirst<YardDrone>();
    if (drone == nullptr) throw InvalidOperationError("This is not the yard");
    const float strength = MathExtentions::ToFloat01(drone->Sent().Strength);
    return {.signal = std::lround(strength * 100),
            .aside = std::lround(MathExtentions::ToFloat(drone->Sent().Aside) * 100),
            .rotor = std::lround(drone->RotorAngle()),
            .follows = strength > 0.8f};
}
const Query s_drone{"yardDrone", "the drone that films test drives", &DescribeDrone};

}  // namespace
}  // namespace game
