// Measures a car on the yard's track: the same key presses for each kind.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/RigidBody.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Templates.h"
#include "game/city/traffic/ParkedCar.h"
#include "game/units/IUnit.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {
namespace {

constexpr Vector3 TrackStart{0, 0.02f, 80};
constexpr float KeyAndKey = 0.70710678f;  // the share for each of two keys pressed at once

struct Figures {
    float To60 = 0, To100 = 0;                  // s from standstill
    float CoastAfter2 = 0, CoastAfter8 = 0;     // km/h, after lifting off at 60
    float BrakeWay = 0;                         // m from 80 km/h to a standstill
    float Tap = 0;                              // degrees, for 0.1 s of steering at 60 km/h
    float TurnAtRelease = 0, TurnInTheEnd = 0;  // degrees, for 0.4 s
    float BrakingTurn = 0;                      // degrees, 1.5 s of braking and steering from 60 km/h
    float Drift = 0;                            // s of sliding by more than 15 degrees after the handbrake
    float MostSlide = 0;                        // degrees
    float Swerve = 0;                           // degrees of slide at 110 km/h, hard left and right
    float Top = 0;                              // km/h
    float Circle = 0;                           // m across, at full lock and walking pace
};

/// The hero driving with keyboard keys.
struct TestDriver {
    explicit TestDriver(Ref<CarVehicleController> vehicle) : Vehicle(vehicle) {}
    Ref<CarVehicleController> Vehicle;
    std::string Stick = PathOf("Move"), HandBrake = PathOf("Brake");
    float Time = 0;  // s
    Figures Its;

    static std::string PathOf(const char* action) { return InputAction::Find(action)->Bindings.front().Path; }
    CarVehicleController& Car() const {
        if (!Vehicle) throw InvalidOperationError("The car is gone");
        return *Vehicle;
    }
    float Kmh() const { return Car().SpeedSigned() * 3.6f; }
    float Heading() const { return ToEuler(Car().Drive()->Rotation()).y; }
    Vector3 Place() const { return Car().Drive()->Position(); }
};

using Driver = std::shared_ptr<TestDriver>;

/// Holds the keys for one frame.
Task<> Frame(Driver driver, Vector2 keys, bool isHandBrake = false) {
    InputControls::Write(driver->Stick, keys);
    InputControls::Write(driver->HandBrake, isHandBrake);
    co_await EndOfFrame{};
    driver->Time += Clock::Delta();
}
Task<> Hold(Driver driver, Vector2 keys, float seconds, bool isHandBrake = false) {
    for (const float end = driver->Time + seconds; driver->Time < end - 1e-4f;)
        co_await Frame(driver, keys, isHandBrake);
}
/// At the end of the track it jumps back to the start at the same speed, as a bus needs more than one length.
void StayOnTrack(Driver driver) {
    constexpr float TrackEnd = 600;  // m: what comes next still has enough room
    if (driver->Place().z > TrackEnd) driver->Car().Drive()->RB().SetPosition(TrackStart);
}
/// Returns to the start of the track, then accelerates at full throttle to this speed.
Task<> StartWith(Driver driver, float kmh) {
    RigidBody& body = driver->Car().Drive()->RB();
    body.SetVelocity(Vector3{0});
    body.SetAngularVelocity(Vector3{0});
    body.SetPosition(TrackStart);
    body.SetRotation({1, 0, 0, 0});
    co_await Hold(driver, {0, 0}, 1);
    const float start = driver->Time;
    while (driver->Kmh() < kmh && driver->Time < start + 40) {
        co_await Frame(driver, {0, 1});
        StayOnTrack(driver);
    }
}

Task<> Accelerate(Driver driver) {
    co_await StartWith(driver, 0);
    const float start = driver->Time;
    while (driver->Kmh() < 60 && driver->Time < start + 40) co_await Frame(driver, {0, 1});
    driver->Its.To60 = driver->Time - start;
    while (driver->Kmh() < 100 && driver->Time < start + 40) co_await Frame(driver, {0, 1});
    driver->Its.To100 = driver->Time - start;
}
Task<> Coast(Driver driver) {
    co_await StartWith(driver, 60);
    co_await Hold(driver, {0, 0}, 2);
    driver->Its.CoastAfter2 = driver->Kmh();
    co_await Hold(driver, {0, 0}, 6);
    driver->Its.CoastAfter8 = driver->Kmh();
}
Task<> Brake(Driver driver) {
    co_await StartWith(driver, 80);
    const Vector3 start = driver->Place();
    while (driver->Kmh() > 2) co_await Frame(driver, {0, -1});
    driver->Its.BrakeWay = Distance(start, driver->Place());
}
Task<> Steer(Driver driver) {
    co_await StartWith(driver, 60);
    float start = driver->Heading();
    co_await Hold(driver, {KeyAndKey, KeyAndKey}, 0.1f);
    co_await Hold(driver, {0, 1}, 1);
    driver->Its.Tap = DeltaAngle(start, driver->Heading());
    co_await StartWith(driver, 60);
    start = driver->Heading();
    co_await Hold(driver, {KeyAndKey, KeyAndKey}, 0.4f);
    driver->Its.TurnAtRelease = DeltaAngle(start, driver->Heading());
    co_await Hold(driver, {0, 1}, 1);
    driver->Its.TurnInTheEnd = DeltaAngle(start, driver->Heading());
    co_await StartWith(driver, 60);
    start = driver->Heading();
    co_await Hold(driver, {KeyAndKey, -KeyAndKey}, 1.5f);
    driver->Its.BrakingTurn = DeltaAngle(start, driver->Heading());
}
Task<> Drift(Driver driver) {
    co_await StartWith(driver, 70);
    co_await Hold(driver, {KeyAndKey, KeyAndKey}, 0.35f, true);
    for (const float end = driver->Time + 4; driver->Time < end;) {
        const float before = driver->Time, slide = std::abs(driver->Car().VelocityAngle());
        co_await Frame(driver, {KeyAndKey, KeyAndKey});
        if (slide > 15 && driver->Kmh() > 10) driver->Its.Drift += driver->Time - before;
        driver->Its.MostSlide = std::max(driver->Its.MostSlide, slide);
    }
}
Task<> Swerve(Driver driver) {
    co_await StartWith(driver, 110);
    for (const float side : {1.0f, -1.0f, 0.0f}) {
        for (const float end = driver->Time + 0.7f; driver->Time < end;) {
            co_await Frame(driver, side == 0 ? Vector2{0, 1} : Vector2{side * KeyAndKey, KeyAndKey});
            driver->Its.Swerve = std::max(driver->Its.Swerve, std::abs(driver->Car().VelocityAngle()));
        }
    }
}

/// Measures the turning circle over half a turn, once the wheels are fully turned.
Task<> Circle(Driver driver) {
    constexpr float Pace = 9, Longest = 30;  // km/h, s
    co_await StartWith(driver, 0);
    const auto frame = [&] { return Frame(driver, {1, driver->Kmh() < Pace ? 0.5f : 0.0f}); };
    for (const float end = driver->Time + 3; driver->Time < end;) co_await frame();
    const Vector3 start = driver->Place();
    float turned = 0;  // degrees
    for (const float end = driver->Time + Longest; turned < 180 && driver->Time < end;) {
        const float before = driver->Heading();
        co_await frame();
        turned += std::abs(DeltaAngle(before, driver->Heading()));
    }
    driver->Its.Circle = Distance(start, driver->Place());
}

Task<> TopSpeed(Driver driver) {
    constexpr float Longest = 90;  // s
    co_await StartWith(driver, 60);
    const float end = driver->Time + Longest;
    for (float before = 0; driver->Time < end && driver->Kmh() > before + 0.5f;) {
        before = driver->Kmh();
        for (const float next = driver->Time + 2; driver->Time < next;) {
            co_await Frame(driver, {0, 1});
            StayOnTrack(driver);
        }
    }
    driver->Its.Top = driver->Kmh();
}

void PrintHead() {
    std::printf("%-14s %5s %6s | %9s | %5s | %5s %11s %6s | %5s %5s %6s | %4s | %6s\n", "", "0-60", "0-100",
                "60 coasts", "80-0", "tap", "0.4 s", "S+D", "drift", "slide", "swerve", "top", "circle");
    std::printf("%-14s %5s %6s | %4s %4s | %5s | %5s %5s %5s %6s | %5s %5s %6s | %4s | %6s\n", "", "s", "s", "2 s",
                "8 s", "m", "deg", "deg", "deg", "deg", "s", "deg", "deg", "km/h", "m");
}

/// Prints one row of the table; without an argument, its heading.
Task<> TestDrive(ScriptArguments arguments) {
    if (arguments.Count() == 0) {
        PrintHead();
        co_return;
    }
    const SceneObject* hero = Scene::FindByTag("Player");
    if (hero == nullptr) throw InvalidOperationError("There is no hero yet");
    const Ref<IUnit> unit = hero->Get<IUnit>();
    SceneObject* object = Templates::Make(arguments.Text(0), nullptr, false);
    object->Add<ParkedCar>();
    object->GetTransform().SetPosition(TrackStart);
    Query::Game().Inject(*object);
    object->SetActive(true);
    const Ref<CarVehicleController> car = object->Get<CarVehicleController>();
    co_await RealSeconds{0.2f};
    UnitVehicleUtility::SitToVehicle(unit.Get(), car.Get(), false);
    co_await RealSeconds{0.5f};

    const auto driver = std::make_shared<TestDriver>(car);
    const Figures& f = driver->Its;
    for (auto* part : {&Accelerate, &Coast, &Brake, &Steer, &Drift, &Circle, &Swerve, &TopSpeed}) co_await part(driver);
    std::printf(
        "%-14s %5.1f %6.1f | %4.0f %4.0f | %5.1f | %5.1f %5.0f %5.0f %6.0f | %5.1f %5.0f %6.0f | %4.0f | %6.1f\n",
        arguments.Text(0).c_str(), f.To60, f.To100, f.CoastAfter2, f.CoastAfter8, f.BrakeWay, f.Tap, f.TurnAtRelease,
        f.TurnInTheEnd, f.BrakingTurn, f.Drift, f.MostSlide, f.Swerve, f.Top, f.Circle);
    std::fflush(stdout);
    co_await Hold(driver, {0, 0}, 0.1f);
    UnitVehicleUtility::TryLeaveVehicle(unit.Get());
    if (car) car->Object().Destroy();
    co_await RealSeconds{0.2f};
}
const ScriptStep s_testDrive{
    "testDrive", "[CAR]",
    "prints how that kind of car drives on the yard's track; without CAR, prints the table's header", &TestDrive};

}  // namespace
}  // namespace game
