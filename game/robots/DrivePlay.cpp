// Drives the hero's car in play scripts, with the stick, as a person would.
#include "game/robots/DrivePlay.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Math.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/program/Script.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Ground.h"
#include "game/common/Kerb.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/Hands.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/VehiclePlay.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {

// Plays a driver who has nothing but the stick and buttons: every loop reads the car's position,
// heading and speed, turns the angle to the goal into steering and throttle, and then waits for
// the end of the frame. DriveThere and WeaveThere share one loop and differ only in a flag that
// makes it look out for cars and people. Drift has its own loop and hands over to DriveThere when
// the car gets stuck. Arrival ends a drive quietly; a lack of a car or of time throws
// InvalidOperationError, which callers can catch.
std::vector<CarVehicleController*> CarsWithin(Vector3 centre, float radius) {
    std::vector<Collider*> bodies(1024);
    // The call returns how many entries it filled, so the resize cuts off the null rest before the
    // loop reads them.
    bodies.resize(Physics::OverlapSphere(centre, radius, MaskOf(Layer::Car), bodies));
    std::vector<CarVehicleController*> cars;
    for (const Collider* body : bodies) {
        auto* car = body->Object().GetInParents<CarVehicleController>();
        // Several colliders may lead up to the same car, so each car is kept once.
        if (car != nullptr && std::ranges::find(cars, car) == cars.end()) cars.push_back(car);
    }
    return cars;
}

namespace {

/// Whether the path there is free of obstacles and ends no higher than it starts, which rules out pavements.
bool IsRoad(const CarVehicleController& car, Vector3 way) {
    constexpr float Radius = 0.95f, Bonnet = 1.3f;  // m
    constexpr std::uint32_t Things = MaskOf(Layer::Environment, Layer::Destroyable);
    RayHit thing;
    const Vector3 here = car.Position(), there = here + way, from = here + Vector3{0, Bonnet, 0};
    // The sphere's underside is 0.35 m above the car's position (1.3 - 0.95), so it passes over
    // low kerbs; the comparison of ground heights has to catch those. Where no ground is found,
    // the point's own height stands in.
    return Physics::SphereCast(from, Radius, Normalized(way), Length(way), Things, {&thing, 1}, Triggers::Ignore) ==
               0 &&
           Kerb::IsOnRoadway(GroundAt(there).value_or(there.y), GroundAt(here).value_or(here.y));
}

/// The direction that takes the car past others in its way: the smallest swerve that leaves room, on the road if
/// possible.
Vector3 WayPastCars(const CarVehicleController& car, Vector3 way) {
    constexpr float Ahead = 12, SecondsAhead = 2, Alongside = -4;  // m, s, m
    constexpr float Room = 2.6f, WidestSwerve = 7, Step = 0.5f;    // m between the centres of two cars; m
    const float reach = Ahead + car.SpeedSigned() * SecondsAhead;  // even beyond the place, as no car stops at once
    // For an ahead of +z, aside is +x. The way must not be zero, which DriveTo ensures by stopping
    // before it gets there.
    const Vector3 ahead = Normalized(way), aside{ahead.z, 0, -ahead.x};
    std::vector<float> taken;  // m sideways, at the moment this car passes
    float nearest = reach;
    for (const CarVehicleController* each : CarsWithin(car.Position(), reach)) {
        if (each == &car) continue;
        const Vector3 there = each->Position() - car.Position(), moves = each->Velocity();
        const float distance = Dot(there, ahead), closing = car.SpeedSigned() - Dot(moves, ahead);
        // Skips cars more than 4 m behind, those beyond reach, and those in front that it isn't
        // catching up with. One that is level or just behind counts even if it is slower, as a
        // swerve could hit it.
        if (distance < Alongside || distance > reach || (distance > 0 && closing <= 0)) continue;
        // A car 20 m ahead, approached at 10 m/s, is passed in 2 s; if it moves sideways at 1 m/s,
        // its place is taken 2 m further over. The minimum of 1 keeps the divisor positive for
        // cars alongside.
        const float until = Clamp(distance / std::max(closing, 1.0f), 0.0f, SecondsAhead);
        taken.push_back(Dot(there + moves * until, aside));
        nearest = std::min(nearest, std::max(distance, 0.0f));
    }
    const auto isFree = [&](float swerve) {
        return std::ranges::none_of(taken, [&](float each) { return std::abs(each - swerve) < Room; });
    };
    // Aims at a point before the nearest car, so that the swerve is done in time: with that car 20
    // m away and a swerve of 3 m, 14 m ahead and 3 m aside, about 12 degrees.
    const auto towards = [&](float swerve) { return ahead * std::max(nearest * 0.7f, 8.0f) + aside * swerve; };
    std::optional<float> offRoad;
    // Tries 0, 0.5, -0.5, 1 and so on, so the first free one is the smallest. A single car dead
    // ahead blocks everything below 2.6 m, which makes 3 m the first choice.
    for (float swerve = 0; swerve <= WidestSwerve; swerve += Step) {
        for (const float side : {swerve, -swerve}) {
            if (!isFree(side)) continue;
            if (side == 0 || IsRoad(car, ahead * std::max(nearest, 8.0f) + aside * side)) return towards(side);
            // Remembers only the smallest free swerve off the road, for when none on the road is
            // free.
            if (!offRoad) offRoad = side;
        }
    }
    return offRoad ? towards(*offRoad) : way;
}

/// Whether the car will run over a passer-by unless it brakes.
bool IsAboutToHitSomebody(const CarVehicleController& car) {
    constexpr float Room = 1.6f, Nose = 1.5f;        // m; from the middle of the car
    constexpr float Reaction = 0.7f, Braking = 6;    // s, m/s²
    constexpr float Step = 0.2f, OtherHeight = 2.5;  // s, m
    const float speed = std::max(car.SpeedSigned(), 0.0f), turn = car.Rigidbody()->AngularVelocity().y;
    const Vector2 at = OnGround(car.Position()), ahead = OnGround(car.Forward()), right{ahead.y, -ahead.x};
    for (const NpcController* npc : Query::Game().Resolve<INpcProvider>()->ActiveNPC().Items()) {
        const IUnit& unit = *npc->Unit();
        const Vector3 place = unit.Body()->Position();
        if (npc->Role() != NpcRole::Neutral || unit.State()->IsDead() || unit.State()->InVehicle()) continue;
        if (std::abs(place.y - car.Position().y) > OtherHeight) continue;
        // Looks ahead for as long as stopping takes: at 12 m/s, 0.7 + 12 / 6 = 2.7 s.
        for (float after = 0; after <= Reaction + speed / Braking; after += Step) {
            // Half the turn, because the straight line to a point on an arc deviates by half the
            // change in heading: 0.5 rad/s for 2 s turns the car by 1 rad, but the point lies 0.5
            // rad off.
            const float yaw = turn * after / 2;
            const Vector2 nose = at + (ahead * std::cos(yaw) + right * std::sin(yaw)) * (speed * after + Nose);
            if (Distance(nose, OnGround(place + unit.Body()->Velocity() * after)) < Room) return true;
        }
    }
    return false;
}

[[noreturn]] void GiveUp(Vector3 at, Vector2 place) {
    const auto metres = [](float value) { return JsonNumber(std::round(value)); };
    throw InvalidOperationError("The car can't get from " + metres(at.x) + " " + metres(at.z) + " to " +
                                metres(place.x) + " " + metres(place.y));
}

/// Uses the stick until the car is close to the place; slows down in bends, and reverses when stuck. A careful driver
/// steers round cars and brakes for people.
Task<> DriveTo(Vector2 place, float kmh, std::vector<std::string> actions, bool isCareful) {
    constexpr float Near = 4;                               // m
    constexpr float LongestWay = 60;                        // s
    constexpr float StuckAfter = 1.5f, BackingTime = 1.6f;  // s
    constexpr float Free = 8;                               // m from where it got stuck
    constexpr float Patience = 4;                           // s that he waits for people
    const float fastest = kmh / 3.6f;
    const Ref<CarVehicleController> car = HerosCar();
    if (!car) throw InvalidOperationError("The hero isn't in a car");
    Hands hands;
    const float end = Clock::Time() + LongestWay;
    float lastMoved = Clock::Time(), lastClear = lastMoved, backsUntil = 0;  // game time
    Vector3 stuckAt = car->Position();
    int tries = 0;  // to get free; each one reverses further than the last
    for (;;) {
        const Vector3 at = car->Position(), way{place.x - at.x, 0, place.y - at.z};
        if (Length(way) < Near) break;
        if (HerosCar() != car) throw InvalidOperationError("The hero is no longer in the car that he drove");
        if (Clock::Time() > end) GiveUp(at, place);
        const Vector3 ahead = car->Forward();
        const float aside = SignedAngle({ahead.x, 0, ahead.z}, isCareful ? WayPastCars(*car, way) : way);
        const float steering = Clamp(aside / 25, -1.0f, 1.0f), now = Clock::Time();
        if (!isCareful || !IsAboutToHitSomebody(*car)) lastClear = now;
        // After 4 s without a clear moment he drives on, even if somebody is still there, and
        // won't wait again until the way has been clear once.
        const bool isWaiting = now > lastClear && now < lastClear + Patience;
        // At 50 km/h (13.9 m/s) and 20 degrees off course, the wanted speed is halfway to 6 m/s,
        // about 9.9.
        const float speed = isWaiting ? 0 : Lerp(fastest, std::min(fastest, 6.0f), std::abs(aside) / 40);
        const float throttle = Clamp((speed - car->SpeedSigned()) * 0.5f, -1.0f, 1.0f);
        // Waiting counts as moving, or else he would start reversing in front of the people he
        // brakes for.
        if (isWaiting || std::abs(car->SpeedSigned()) > 1) lastMoved = now;
        if (now - lastMoved > StuckAfter) {
            // Getting stuck again within 8 m of the last spot makes him reverse for 1.6, 3.2, then
            // 4.8 s; anywhere else the count restarts at 1.
            tries = Distance(at, stuckAt) < Free ? tries + 1 : 1;
            stuckAt = at;
            // Sets lastMoved in the future, so that a car that can't back up either still gets 1.5
            // s of trying forwards before the next attempt.
            backsUntil = lastMoved = now + BackingTime * static_cast<float>(tries);
        }
        // In reverse the wheels turn the opposite way, which still swings the nose towards the
        // goal.
        hands.PushStick(now < backsUntil ? Vector2(-steering, -1) : Vector2(steering, throttle));
        for (const std::string& action : actions) hands.Hold(action, true);
        co_await EndOfFrame{};
    }
}

Task<> Drive(ScriptArguments arguments) {
    std::vector<std::string> actions;
    // Buttons begin at the fourth argument, so a script that names one must also give the speed.
    for (std::size_t i = 3; i < arguments.Count(); ++i) actions.push_back(arguments.Text(i));
    return DriveThere({arguments.Number(0), arguments.Number(1)}, arguments.Number(2, 50), std::move(actions));
}
const ScriptStep s_drive{"drive", "X Z [KMH] [ACTION]…",
                         "drives the hero's car there with the stick, with these buttons down", &Drive};

Task<> Weave(ScriptArguments arguments) {
    return WeaveThere({arguments.Number(0), arguments.Number(1)}, arguments.Number(2, 50));
}
const ScriptStep s_weave{"weave", "X Z [KMH]", "like drive, but steers round cars and brakes for people", &Weave};

/// Drifts for points: enters each bend with the handbrake, and countersteers once the tail is far out.
Task<> Drift(ScriptArguments arguments) {
    constexpr float Near = 9, LongestWay = 30;                // m, s
    constexpr float StuckAfter = 1.5f;                        // s
    constexpr float Bend = 7, TailOut = 25, TailTooFar = 40;  // degrees
    const Vector3 place{arguments.Number(0), 0, arguments.Number(1)};
    const float fastest = arguments.Number(2, 75) / 3.6f;
    const Ref<CarVehicleController> car = HerosCar();
    if (!car) throw InvalidOperationError("The hero isn't in a car");
    Hands hands;
    const float end = Clock::Time() + LongestWay;
    float lastMoved = Clock::Time();
    for (;;) {
        const Vector3 at = car->Position(), way{place.x - at.x, 0, place.z - at.z};
        if (Length(way) < Near) break;
        if (Clock::Time() > end) GiveUp(at, OnGround(place));
        if (std::abs(car->SpeedSigned()) > 1) lastMoved = Clock::Time();
        if (Clock::Time() - lastMoved > StuckAfter) {  // its nose is against a wall
            // These hands live on during DriveThere, so the handbrake has to be released first.
            hands.Hold("Brake", false);
            co_await DriveThere(OnGround(place), 50, {});
            break;
        }
        const Vector3 ahead = car->Forward();
        const float slide = car->Drive()->VelocityAngle(), speed = car->SpeedSigned();
        const float bend = SignedAngle({ahead.x, 0, ahead.z}, way) - slide;  // from the actual to the wanted direction
        const bool isBend = std::abs(bend) > Bend && speed > 8;
        const bool isTailOut = std::abs(slide) > TailOut;
        // Adding the slide back gives the angle from the nose to the place: at 15 degrees with a
        // slide of 5, bend is 10 and steering 15 / 25 = 0.6.
        float steering = Clamp((bend + slide) / 25, -1.0f, 1.0f);
        if (isBend && !isTailOut) steering = bend > 0 ? 1.0f : -1.0f;
        // Must come after the line for bends, as it overrides it: beyond 40 degrees, catching the
        // slide matters more than the goal.
        if (std::abs(slide) > TailTooFar) steering = slide > 0 ? 1.0f : -1.0f;
        hands.PushStick({steering, Clamp((fastest - speed) * 0.5f, -0.2f, 1.0f)});
        // The handbrake only starts the slide; past 25 degrees it is released.
        hands.Hold("Brake", isBend && !isTailOut);
        co_await EndOfFrame{};
    }
}
const ScriptStep s_drift{"drift", "X Z [KMH]", "drives the hero's car there as sideways as possible", &Drift};

}  // namespace

Task<> DriveThere(Vector2 place, float kmh, std::vector<std::string> actions) {
    return DriveTo(place, kmh, std::move(actions), false);
}
Task<> WeaveThere(Vector2 place, float kmh) { return DriveTo(place, kmh, {}, true); }

}  // namespace game
