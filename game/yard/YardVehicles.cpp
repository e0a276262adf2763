#include "game/yard/YardVehicles.h"

#include <cmath>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/Query.h"
#include "engine/input/InputControls.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/navigation/NavigationObstacle.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/EnemyDetector.h"
#include "game/vehicles/damage/VehicleDamageController.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"
#include "game/vehicles/simulation/AIControls.h"
#include "game/vehicles/simulation/BikeController.h"
#include "game/vehicles/simulation/TrailerController.h"
#include "game/vehicles/testdrive/InitializePlayer.h"

namespace game {

DESCRIBE(YardSteps)
DESCRIBE(YardHitch, Tractor)
DESCRIBE(YardBike)

void YardSteps::OnStart() {
    _vehicle = Object().Get<VehicleController>();
    if (auto* damage = Object().Get<VehicleDamageController>()) damage->EnableDeformation(true);
}
void YardSteps::OnFixedUpdate() {
    if (_vehicle == nullptr) return;
    if (_vehicle->IsSimplify()) _vehicle->SetSimplify(false);
    _vehicle->UpdatePhysics(true, Clock::Delta());
}
void YardSteps::OnUpdate() {
    if (_vehicle != nullptr) _vehicle->UpdateView(Clock::Delta());
}

void YardHitch::OnStart() {
    auto* trailer = Object().Get<TrailerController>();
    trailer->ConnectVehicle(Tractor.Get());
    Tractor->ConnectedTrailer = trailer;
    Tractor->OnConnectTrailer()();
}

void YardBike::OnStart() {
    _bike = Object().Get<BikeController>();
    _bike->OnCrashAction().Add({this, &YardBike::OnCrash});
}
void YardBike::OnCrash() {
    const auto* seats = Object().Get<IVehicleSeatSystem>();
    if (seats != nullptr && seats->HasDriver()) {
        seats->Driver()->State()->Attributes()->TryApply(UnitAttributesUtility::LeaveVehicle);
    }
    StartRoutine(SetUpAgain());
}
Routine YardBike::SetUpAgain() {
    co_await Seconds{3};
    _bike->ResetVehicle();
}

namespace {

VehiclePlayerController& Player() {
    auto* player = VehiclePlayerController::Instance();
    if (player == nullptr || player->Car() == nullptr) throw InvalidOperationError("Nobody is on a test drive");
    return *player;
}

/// For scenes without a hero: the vehicles' own player takes the named car.
Task<> BeginTestDrive(ScriptArguments arguments) {
    for (CarController* car : Scene::FindAll<CarController>()) {
        if (car->Object().Name() != arguments.Text(0)) continue;
        if (Camera* spare = Camera::Main(); spare != nullptr && VehiclePlayerController::Instance() == nullptr) {
            spare->Object().SetActive(false);
        }
        if (car->Object().Get<YardSteps>() == nullptr) car->Object().Add<YardSteps>();
        car->EnterInCar();
        co_return;
    }
    throw InvalidOperationError("There is no vehicle " + arguments.Text(0));
}

/// Holds keys down, given their names.
Task<> HoldKeys(ScriptArguments arguments) {
    const float end = Clock::Time() + arguments.Number(0);
    while (Clock::Time() < end - 1e-4f) {
        for (std::size_t i = 1; i < arguments.Count(); ++i) InputControls::Write("keyboard/" + arguments.Text(i), true);
        co_await EndOfFrame{};
    }
    for (std::size_t i = 1; i < arguments.Count(); ++i) InputControls::Write("keyboard/" + arguments.Text(i), false);
}

const ScriptStep s_testDrive{"yardTestDrive", "VEHICLE", "puts the player into that vehicle, in scenes without a hero",
                             &BeginTestDrive};
const ScriptStep s_keys{"yardKeys", "SECONDS KEY…", "holds these keys down", &HoldKeys};

/// The vehicle on a test drive, in km/h, degrees, whole per cent and decimetres.
std::string DescribeTestDrive(IObjectResolver&, std::string_view) {
    const CarController& car = *Player().Car();
    const Quaternion rotation = car.Rotation();
    const float lean = SignedAngle({0, 1, 0}, rotation * Vector3{0, 1, 0}, rotation * Vector3{0, 0, 1});
    std::optional<long> hitchGap;
    if (const TrailerController* behind = car.ConnectedTrailer.Get()) {
        hitchGap = std::lround(
            10 * Distance(behind->TrailerConnectorPosition->Position(), car.TrailerConnectorPosition->Position()));
    }
    const auto* detector = car.Object().GetInChildren<EnemyDetector>(true);  // for pedestrians
    const bool isInWay = detector != nullptr && detector->Object().Get<NavigationObstacle>()->IsEnabled();
    const Vector3 at = car.Position();
    return JsonObject()
        .Add("name", car.Object().Name())
        .Add("x", at.x)
        .Add("y", at.y)
        .Add("z", at.z)
        .Add("kmh", std::lround(car.SpeedSigned() * 3.6f))
        .Add("heading", std::lround(ToEuler(rotation).y))
        .Add("lean", std::lround(lean))
        .Add("upright", std::abs(lean) < 20)
        .Add("turbo", std::lround(car.CurrentTurbo() * 100))
        .Add("boosts", car.InBoost())
        .Add("hitchGap", hitchGap)
        .Add("isInWay", isInWay)
        .Text();
}
/// Laps completed by the computer-driven car.
std::string CountLaps(IObjectResolver&, std::string_view) {
    const auto* driver = Scene::FindFirst<RaceAIControl>();
    if (driver == nullptr || !driver->AIPath) throw InvalidOperationError("Nobody drives laps here");
    return JsonNumber(driver->ProgressDistance() / driver->AIPath->Length());
}
const Query s_test{"yardTestDrive", "the vehicle on a test drive", &DescribeTestDrive};
const Query s_laps{"yardLaps", "how many laps the computer has driven", &CountLaps};

}  // namespace
}  // namespace game
