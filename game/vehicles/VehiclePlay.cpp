// Steps and queries of play scripts for the hero's car.
#include "game/vehicles/VehiclePlay.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/container/Query.h"
#include "engine/loop/Waits.h"
#include "engine/physics/RigidBody.h"
#include "engine/program/Script.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "game/units/IUnit.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/damage/DetachableObject.h"
#include "game/vehicles/damage/VehicleDestroyableObject.h"
#include "game/vehicles/looks/LightObject.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/VehicleDriveReceiver.h"

namespace game {

CarVehicleController* HerosCar() {
    const SceneObject* hero = Scene::FindByTag("Player");
    if (hero == nullptr) return nullptr;
    return dynamic_cast<CarVehicleController*>(hero->Get<IUnit>()->State()->CurrentVehicle());
}

namespace {

struct CarAnswer {
    DESCRIBED(CarAnswer)
    std::string name;
    float x = 0, y = 0, z = 0;    // m
    long kmh = 0;                 // negative when reversing
    long heading = 0, slide = 0;  // degrees
    int gear = 0;
    long rpm = 0;
    float health = 0;
    int wheels = 0;          // on the ground
    long steer = 0;          // degrees
    float throttle = 0;      // as applied now, -1..1
    float brake = 0;         // 0..1
    bool isBlocked = false;  // ignores all input
    bool isHidden = false;   // by a scene that it was in the way of
    bool simple = false, upright = false, rests = false, brakes = false, boosts = false, driver = false;
};
DESCRIBE(CarAnswer, name, x, y, z, kmh, heading, slide, gear, rpm, health, wheels, steer, throttle, brake, isBlocked,
         isHidden, simple, upright, rests, brakes, boosts, driver)

/// The hero's car, or the one with this name.
const CarVehicleController* FindCar(std::string_view name) {
    if (name.empty()) return HerosCar();
    const std::vector<CarVehicleController*> all = Scene::FindAll<CarVehicleController>();
    const auto found = std::ranges::find_if(all, [&](auto* one) { return one->VehicleName() == name; });
    return found == all.end() ? nullptr : *found;
}
std::optional<CarAnswer> DescribeCar(IObjectResolver&, std::string_view name) {
    const CarVehicleController* car = FindCar(name);
    if (car == nullptr) return {};
    const CarController& drive = *car->Drive();
    const Vector3 at = car->Position();
    const auto* health = car->Object().Get<VehicleDestroyableObject>();
    int grounded = 0;
    for (const GroundlessDriveReceiver* wheel : drive.GroundlessReceivers()) grounded += wheel->IsGrounded() ? 1 : 0;
    const bool isHidden = std::ranges::all_of(car->Object().GetAllInChildren<Renderer>(), &Renderer::IsForcedOff);
    return CarAnswer{.name = car->VehicleName(),
                     .x = at.x,
                     .y = at.y,
                     .z = at.z,
                     .kmh = std::lround(drive.SpeedSigned() * 3.6f),
                     .heading = std::lround(ToEuler(drive.Rotation()).y),
                     .slide = std::lround(drive.VelocityAngle()),
                     .gear = drive.CurrentGear(),
                     .rpm = std::lround(drive.EngineRPM()),
                     .health = health == nullptr ? 0 : health->CurrentHealth(),
                     .wheels = grounded,
                     .steer = std::lround(drive.CurrentSteerAngle()),
                     .throttle = drive.CurrentAcceleration(),
                     .brake = drive.CurrentBrake(),
                     .isBlocked = drive.BlockControl(),
                     .isHidden = isHidden,
                     .simple = drive.IsSimplify(),
                     .upright = car->IsCorrectRotation(),
                     .rests = drive.RB().IsSleeping(),
                     .brakes = drive.CurrentBrake() > 0,
                     .boosts = drive.InBoost(),
                     .driver = car->VehicleSeatSystem()->HasDriver()};
}
const Query s_car{"car", "the hero's car, or the one with that name", &DescribeCar};

struct CarPartsAnswer {
    DESCRIBED(CarPartsAnswer)
    int brakeLamps = 0, mainLamps = 0, leftSignals = 0, rightSignals = 0;  // number of lit lamps
    int brokenLamps = 0, brokenWindows = 0, loose = 0;
    bool isBroken = false;  // both lamps and windows
    long engine = 0;        // health in per cent
};
DESCRIBE(CarPartsAnswer, brakeLamps, mainLamps, leftSignals, rightSignals, brokenLamps, brokenWindows, loose, isBroken,
         engine)

std::optional<CarPartsAnswer> DescribeParts(IObjectResolver&, std::string_view name) {
    const CarVehicleController* car = FindCar(name);
    if (car == nullptr) return {};
    CarPartsAnswer answer;
    for (const GlassDO* glass : car->Object().GetAllInChildren<GlassDO>(true)) {
        const auto* lamp = dynamic_cast<const LightObject*>(glass);
        if (lamp != nullptr && lamp->LightIsOn()) {
            const CarLightType type = lamp->CarLightType;
            answer.brakeLamps += type == CarLightType::Brake;
            answer.mainLamps += type == CarLightType::Main;
            answer.leftSignals += type == CarLightType::TurnLeft;
            answer.rightSignals += type == CarLightType::TurnRight;
        }
        if (glass->IsDead()) ++(lamp != nullptr ? answer.brokenLamps : answer.brokenWindows);
    }
    for (const DetachableObject* part : car->Object().GetAllInChildren<DetachableObject>(true)) {
        if (part->IsLoose()) ++answer.loose;
    }
    answer.isBroken = answer.brokenLamps > 0 && answer.brokenWindows > 0;
    answer.engine = std::lround(car->Drive()->EngineHealth() * 100);
    return answer;
}
const Query s_parts{"carParts", "lamps, windows and loose parts of the hero's car, or the one with that name",
                    &DescribeParts};

/// Does the same as the button of a car with a gun.
Task<> Fire(ScriptArguments arguments) {
    const SceneObject* hero = Scene::FindByTag("Player");
    if (HerosCar() == nullptr) throw InvalidOperationError("The hero isn't in a car");
    const Ref<IUnit> gunner = hero->Get<IUnit>();
    gunner->State()->VehicleInput().Attack = true;
    co_await RealSeconds{arguments.Number(0, 1)};
    if (gunner) gunner->State()->VehicleInput().Attack = false;
}
const ScriptStep s_fire{"carFire", "[SECONDS]", "fires the gun of the hero's car", &Fire};

/// Throws the hero's car up and rolls it: takes m/s, and turns per second about its length.
Task<> Toss(ScriptArguments arguments) {
    CarVehicleController* car = HerosCar();
    if (car == nullptr) throw InvalidOperationError("The hero isn't in a car");
    constexpr float Turn = 6.2831853f;
    RigidBody& body = car->Drive()->RB();
    body.SetVelocity(body.Velocity() + Vector3{0, arguments.Number(0), 0});
    body.SetAngularVelocity(car->Forward() * (arguments.Number(1, 0) * Turn));
    co_return;
}
const ScriptStep s_toss{"tossCar", "SPEED [TURNS]",
                        "throws the hero's car up at SPEED m/s, and rolls it by that many turns per second", &Toss};

}  // namespace
}  // namespace game
