// Records what happens on the streets around the hero while a play script watches.
#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <set>
#include <string>
#include <vector>

#include <glm/common.hpp>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/city/traffic/driving/CarAIController.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/city/traffic/lights/TrafficLightController.h"
#include "game/common/Ground.h"
#include "game/common/Kerb.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/UnitAgent.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {
namespace {

constexpr Vector2 CarHalfSize{0.95f, 2.4f};             // m
constexpr float PersonRadius = 0.25f;                   // m
constexpr float HurtingSpeed = 3, DentingSpeed = 1.5f;  // m/s
constexpr float LateYellow = 2;                         // s after the change that still count as green
constexpr float NoseOverLine = 1.5f;                    // m from the car's middle to the lane's end
constexpr float LongStand = 30;                         // s
constexpr float StandingSpeed = 0.05f;                  // m/s
constexpr std::size_t LongestList = 200;

class StreetWatch final : public Lifetime {
public:
    void Look() {
        _seconds += Clock::Delta();
        const auto cars = Query::Game().Resolve<ICarTrafficService>()->TrafficCars();
        LookAtLights();
        std::set<const ICarAI*> present;
        for (ICarAI* car : cars) {
            present.insert(car);
            LookAt(*car);
        }
        std::erase_if(_cars, [&](const auto& entry) {
            if (present.contains(entry.first)) return false;
            if (entry.second.InView) Note(_vanished, "vanished", entry.second.At);
            return true;
        });
        _isFirst = false;
        _amount += static_cast<double>(cars.size()) * Clock::Delta();
        LookAtPeople(cars);
    }

    std::string Describe() const {
        const bool isCalm =
            _hit + _onRed + _appeared + _vanished + _longStands + _peopleAppeared == 0 && _crossings > 0;
        return JsonObject()
            .Add("seconds", _seconds)
            .Add("hit", _hit)
            .Add("brushed", _brushed)
            .Add("crossings", _crossings)
            .Add("onRed", _onRed)
            .Add("appeared", _appeared)
            .Add("vanished", _vanished)
            .Add("crashes", _crashes)
            .Add("hardest", _hardest)
            .Add("touched", _touched)
            .Add("onPavement", _onPavement)
            .Add("longStands", _longStands)
            .Add("longestStand", _longestStand)
            .Add("stepsOnZebras", _steps)
            .Add("againstLight", _againstLight)
            .Add("heldUp", _heldUp)
            .Add("idlers", _idlers)
            .Add("peopleAppeared", _peopleAppeared)
            .Add("peopleVanished", _peopleVanished)
            .Add("inEachOther", _inEachOther)
            .Add("meanSpeed", static_cast<float>(_drivenTime > 0 ? _driven / _drivenTime : 0))
            .Add("cars", static_cast<float>(_amount) / std::max(_seconds, 0.1f))
            .Add("isCalm", isCalm)
            .Add("events", _events)
            .Text();
    }

private:
    struct Car {
        std::string Does;
        const TrafficLightController* Light = nullptr;  // at the end of its lane
        Vector3 At{0};
        bool InView = false, IsOnPavement = false;
        float Stands = 0;        // s, not counting red lights
        bool IsCounted = false;  // for standing too long
        bool IsOverLine = false, PassedOnRed = false;
    };
    struct Light {
        TrafficLightState Before = TrafficLightState::Stop, Now = TrafficLightState::Stop;
        float Since = 0;  // s since the start
        bool IsRed(float now) const {
            return Now == TrafficLightState::Stop ||
                   (Now == TrafficLightState::Wait && (Before == TrafficLightState::Stop || now - Since > LateYellow));
        }
    };

    struct Walk {
        Vector3 At{0};
        float Since = 0;  // s since the start
        bool IsCounted = false;
    };
    struct Person {
        Vector3 At{0};
        float Seen = 0;  // s since the start
        bool IsInView = false;
    };

    void Note(int& counter, const std::string& what, Vector3 at) {
        ++counter;
        if (_events.size() < LongestList) {
            _events.push_back(JsonNumber(std::round(_seconds * 10) / 10) + " s: " + what + " at " +
                              JsonNumber(std::round(at.x * 10) / 10) + " " + JsonNumber(std::round(at.z * 10) / 10));
        }
    }

    void LookAtLights() {
        for (const IZebra* zebra : Zebras::All()) {
            const auto* light = dynamic_cast<const TrafficLightController*>(zebra);
            if (light == nullptr) continue;
            // A light that is amber at the start is assumed to have been green before.
            Light& known = _lights.try_emplace(light, Light{.Now = TrafficLightState::Move}).first->second;
            if (known.Now == light->State()) continue;
            known = {known.Now, light->State(), _seconds};
        }
    }
    static const TrafficLightController* LightAt(Vector3 laneEnd) {
        constexpr Vector2 Reach{6, 0};  // m, from the zebra's middle to the lanes' end
        return dynamic_cast<const TrafficLightController*>(Zebras::At(laneEnd, Reach));
    }

    void LookAt(ICarAI& ai) {
        const CarState& state = ai.State();
        Car& car = KnownCar(ai);
        const std::string does = dynamic_cast<CarAIController&>(ai).StateName();
        const bool isRed = car.Light != nullptr && _lights[car.Light].IsRed(_seconds);
        LookAtCrossing(car, state, does, isRed);
        car.Light = does == "MoveCarState" ? LightAt(state.CurrentRoadOutput()) : nullptr;
        car.Does = does;
        car.At = state.Position();
        if (does != "MoveCarState" && does != "TurnCarState") return;
        LookAtStand(car, state, isRed);
        LookAtWheels(car, *state.CurrentCar);
    }

    /// The car's record so far; if it appeared from nowhere, or vanished, the hero may have seen that.
    Car& KnownCar(ICarAI& ai) {
        constexpr float Jump = 15;  // m: it was returned to the pool and reused
        const bool isNew = !_cars.contains(&ai), isInView = IsInView(ai);
        const Vector3 at = ai.State().Position();
        Car& car = _cars[&ai];
        if (isNew) ai.State().CurrentCar->OnVehicleCollision().Add({this, &StreetWatch::OnCollision});
        const bool hasJumped = !isNew && Distance(at, car.At) > Jump;
        if (hasJumped && car.InView) Note(_vanished, "vanished", car.At);
        if (hasJumped) car = {};
        if ((hasJumped || (isNew && !_isFirst)) && isInView) Note(_appeared, "appeared", at);
        car.InView = isInView;
        return car;
    }

    /// A car whose nose is on the line is still waiting for green: it only counts once it drives on.
    void LookAtCrossing(Car& car, const CarState& state, const std::string& does, bool isRed) {
        if (does == "MoveCarState") {
            const bool isOverLine = Distance(state.CurrentRoadOutput(), state.Position()) < NoseOverLine &&
                                    state.Velocity() > StandingSpeed;
            if (!isOverLine || !car.IsOverLine) car.PassedOnRed = isOverLine && isRed;
            car.IsOverLine = isOverLine;
        }
        if (car.Does != "MoveCarState" || does != "TurnCarState") return;
        ++_crossings;
        if (car.PassedOnRed) Note(_onRed, "over red with " + JsonNumber(state.Velocity()) + " m/s", state.Position());
    }

    void LookAtStand(Car& car, const CarState& state, bool isRed) {
        constexpr float Creeping = 0.5f;  // m/s
        _driven += static_cast<double>(state.Velocity()) * Clock::Delta();
        _drivenTime += Clock::Delta();
        if (state.Velocity() > Creeping || !state.CurrentCar->VehicleSeatSystem()->HasDriver()) {
            car.Stands = 0;
            car.IsCounted = false;
        } else if (!isRed) {
            car.Stands += Clock::Delta();
            _longestStand = std::max(_longestStand, car.Stands);
            if (car.Stands > LongStand && !std::exchange(car.IsCounted, true)) {
                Note(_longStands, "stands", state.Position());
            }
        }
    }

    void LookAtWheels(Car& car, const IVehicle& vehicle) {
        bool isOnPavement = false;
        for (const Vector2 wheel : {Vector2{-0.93f, -1.4f}, {0.93f, -1.4f}, {-0.93f, 1.4f}, {0.93f, 1.4f}}) {
            const Vector3 at = vehicle.Position() + vehicle.Right() * wheel.x + vehicle.Forward() * wheel.y;
            const std::optional<float> ground = GroundAt({at.x, Kerb::RoadHeight, at.z});
            isOnPavement = isOnPavement || (ground && !Kerb::IsOnRoadway(*ground));
        }
        if (isOnPavement && !car.IsOnPavement) Note(_onPavement, "wheel on the pavement", vehicle.Position());
        car.IsOnPavement = isOnPavement;
    }

    static bool IsInView(ICarAI& ai) {
        const IVehicle& car = *ai.State().CurrentCar;
        const Vector3 middle = car.Position() + Vector3{0, 1, 0};
        return IsInView(middle - car.Forward() * 2.0f) || IsInView(middle + car.Forward() * 2.0f);
    }
    /// In the picture, and not behind a house.
    static bool IsInView(Vector3 place) {
        const Camera* camera = Camera::Main();
        if (camera == nullptr) return false;
        const Vector3 seen = camera->WorldToView(place);
        if (seen.z <= 0 || std::abs(seen.x - 0.5f) > 0.5f || std::abs(seen.y - 0.5f) > 0.5f) return false;
        const Vector3 eye = camera->GetTransform().Position(), way = place - eye;
        RayHit wall;
        return Physics::Raycast(eye, way, Length(way), MaskOf(Layer::Environment), {&wall, 1}, Triggers::Ignore) == 0;
    }

    void OnCollision(IVehicle* vehicle, const Contact& contact) {
        const float speed = Length(contact.RelativeVelocity);
        if (contact.OtherBody == nullptr || contact.Other->Object().Layer() != static_cast<int>(Layer::Car)) return;
        const auto does = [](IVehicle& car) {
            auto* ai = dynamic_cast<Component&>(car).Object().Get<CarAIController>();
            return (ai == nullptr ? "no driver" : ai->StateName()) + " at " +
                   JsonNumber(std::round(car.SpeedSigned() * 10) / 10);
        };
        auto* other = contact.OtherBody->Object().Get<IVehicle>();
        const std::string both = " (" + does(*vehicle) + ", " + (other == nullptr ? "" : does(*other)) + ")";
        if (speed < DentingSpeed) {
            if (_seconds - _lastTouch > 3) Note(_touched, "cars touch" + both, vehicle->Position());
            _lastTouch = _seconds;
            return;
        }
        if (_seconds - _lastCrash < 0.5f) return;
        _lastCrash = _seconds;
        _hardest = std::max(_hardest, speed);
        Note(_crashes, "crash with " + JsonNumber(speed) + " m/s" + both, vehicle->Position());
    }

    void LookAtPeople(std::span<ICarAI* const> cars) {
        const auto people = Query::Game().Resolve<INpcProvider>()->AliveNpcUnits();
        std::vector<IUnit*> all(people.begin(), people.end());
        all.push_back(Query::Game().Resolve<IPlayerProvider>()->Player());
        std::vector<const IUnit*> onFoot;
        for (const IUnit* unit : all) {
            if (unit == nullptr || !unit->IsActive() || unit->State()->InVehicle() || unit->State()->IsDead()) continue;
            onFoot.push_back(unit);
            const Vector3 at = unit->Body()->Position();
            LookAtComing(*unit, at);
            LookAtZebra(*unit, at);
            LookAtHeldUp(*unit, at);
            LookAtIdler(*unit, at);
            for (ICarAI* car : cars) LookAtHit(*unit, at, *car);
        }
        LookAtPairs(onFoot);
        // People who got into a car or died are still there.
        for (const IUnit* unit : all) {
            if (unit == nullptr || !unit->IsActive()) continue;
            const auto known = _people.find(unit->Id());
            if (known == _people.end()) continue;
            known->second.Seen = _seconds;
            if (unit->State()->InVehicle()) known->second.IsInView = false;  // he moves with his car
        }
        std::erase_if(_people, [this](const auto& entry) {
            if (entry.second.Seen == _seconds) return false;
            if (entry.second.IsInView) Note(_peopleVanished, "somebody vanished", entry.second.At);
            return true;
        });
        _isFirstLook = false;
    }
    void LookAtComing(const IUnit& unit, Vector3 at) {
        constexpr float Jump = 5;      // m: another person reusing the same body
        constexpr float Visible = 75;  // m from the camera; beyond this people are too small to be missed
        const bool isNew = !_people.contains(unit.Id());
        Person& person = _people[unit.Id()];
        const Camera* camera = Camera::Main();
        const bool isInView = camera != nullptr && Distance(camera->GetTransform().Position(), at) < Visible &&
                              IsInView(at + Vector3{0, 1.2f, 0});
        if (!isNew && Distance(at, person.At) > Jump) {
            if (person.IsInView) Note(_peopleVanished, "somebody vanished", person.At);
            if (isInView) Note(_peopleAppeared, "somebody appeared", at);
        } else if (isNew && !_isFirstLook && isInView) {
            Note(_peopleAppeared, "somebody appeared", at);
        }
        person = {at, _seconds, isInView};
    }
    /// Finds people who walk on the spot, against an obstacle.
    void LookAtHeldUp(const IUnit& unit, Vector3 at) {
        constexpr float Far = 40, Step = 0.5f, Long = 6;  // m from the hero, m, s
        Walk& walk = _walks[unit.Id()];
        const IUnit* hero = Query::Game().Resolve<IPlayerProvider>()->Player();
        const bool walks = !unit.IsPlayer() && unit.State()->MoveDirection() != Vector2{0} &&
                           Distance(at, hero->Body()->Position()) < Far;
        if (!walks || Distance(at, walk.At) > Step) {
            walk = {at, _seconds, false};
        } else if (_seconds - walk.Since > Long && !std::exchange(walk.IsCounted, true)) {
            Note(_heldUp, "somebody walks on the spot", at);
        }
    }
    static std::string WishOf(const IUnit& unit) {
        const UnitAgent* agent = unit.NpcController() == nullptr ? nullptr : unit.NpcController()->GetAgent();
        const BaseGoal* goal = agent == nullptr ? nullptr : agent->CurrentGoal();
        if (goal == nullptr) return "wants nothing";
        const auto plan = agent->RunningPlan();
        return std::string(goal->Name()) +
               (plan.empty() ? ", no plan" : ": " + std::string(plan.front()->Action->Name()));
    }
    /// Finds people standing about in the roadway, in the way of cars.
    void LookAtIdler(const IUnit& unit, Vector3 at) {
        constexpr float Step = 0.5f, Long = 12;  // m, s
        constexpr float OverRoad = 0.03f;        // m; any higher, he stands on the edge of the kerb
        Walk& stand = _stands[unit.Id()];
        if (unit.IsPlayer() || at.y > Kerb::RoadHeight + OverRoad || Distance(at, stand.At) > Step) {
            stand = {at, _seconds, false};
        } else if (_seconds - stand.Since > Long && !std::exchange(stand.IsCounted, true)) {
            Note(_idlers, "somebody stands in the roadway (" + WishOf(unit) + ")", at);
        }
    }
    /// Finds people who stand in each other. On the way, distant ones may walk through others.
    void LookAtPairs(std::span<const IUnit* const> people) {
        constexpr float Near = 0.35f, Long = 2;  // m, s
        for (std::size_t i = 0; i < people.size(); ++i) {
            for (std::size_t k = i + 1; k < people.size(); ++k) {
                const Vector3 at = people[i]->Body()->Position();
                const std::pair pair{people[i]->Id(), people[k]->Id()};
                if (Distance(at, people[k]->Body()->Position()) > Near) {
                    _pairs.erase(pair);
                } else if (const auto [since, isNew] = _pairs.try_emplace(pair, _seconds);
                           !isNew && _seconds - since->second > Long) {
                    since->second = std::numeric_limits<float>::max();  // counted
                    Note(_inEachOther, "two stand in each other", at);
                }
            }
        }
    }
    void LookAtZebra(const IUnit& unit, Vector3 at) {
        // m: paths run along a zebra crossing's edge, sometimes inside and sometimes outside it; and a person walking
        // along the kerb, past its end, isn't crossing.
        constexpr Vector2 Edge{0.6f, -1};
        const IZebra* zebra = Zebras::At(at, Edge);
        const IZebra*& before = _zebras[unit.Id()];
        if (zebra == before) return;
        before = zebra;
        if (zebra == nullptr || unit.IsPlayer()) return;
        ++_steps;
        if (zebra->SecondsToCross() <= 0) Note(_againstLight, "on a zebra against the light", at);
    }
    void LookAtHit(const IUnit& unit, Vector3 at, ICarAI& ai) {
        const IVehicle& car = *ai.State().CurrentCar;
        const Vector3 way = at - car.Position();
        if (std::abs(way.y) > 1.5f || car.Speed() < 0.5f || car.VehicleSeatSystem()->Driver() == &unit) return;
        const Vector2 beyond{std::abs(Dot(way, car.Right())) - CarHalfSize.x,
                             std::abs(Dot(way, car.Forward())) - CarHalfSize.y};
        if (Length(glm::max(beyond, Vector2{0})) > PersonRadius) return;  // people are round
        float& last = _touches.try_emplace({unit.Id(), &ai}, -10.0f).first->second;
        const bool isNew = _seconds - last > 3;
        last = _seconds;
        if (!isNew) return;
        const std::string who = unit.IsPlayer() ? "the hero" : "somebody";
        const float speed = Length(car.Velocity() - unit.Body()->Velocity());
        const std::string what =
            who + " with " + JsonNumber(speed) + " m/s in " + dynamic_cast<CarAIController&>(ai).StateName();
        if (car.Speed() > HurtingSpeed) {
            Note(_hit, "hit " + what, at);
        } else {
            Note(_brushed, "brushed " + what, at);
        }
    }

    float _seconds = 0, _lastCrash = -1, _lastTouch = -10, _hardest = 0, _longestStand = 0;
    double _driven = 0, _drivenTime = 0, _amount = 0;
    int _hit = 0, _brushed = 0, _crossings = 0, _onRed = 0, _appeared = 0, _vanished = 0, _crashes = 0, _onPavement = 0;
    int _touched = 0;  // cars that touched each other, too gently to leave a dent
    int _idlers = 0;   // people standing about in the roadway
    int _inEachOther = 0;
    int _longStands = 0, _steps = 0, _againstLight = 0, _heldUp = 0, _peopleAppeared = 0, _peopleVanished = 0;
    bool _isFirst = true, _isFirstLook = true;
    std::vector<std::string> _events;
    std::map<const ICarAI*, Car> _cars;
    std::map<const TrafficLightController*, Light> _lights;
    std::map<int, Person> _people;
    std::map<int, Walk> _walks, _stands;
    std::map<int, const IZebra*> _zebras;                     // the one each unit is on
    std::map<std::pair<int, const ICarAI*>, float> _touches;  // s of the last one
    std::map<std::pair<int, int>, float> _pairs;              // s since when two people have been in each other
};

StreetWatch* s_watch = nullptr;  // kept until the end, as the cars refer to it

Task<> Watch(float seconds) {
    if (s_watch != nullptr) s_watch->EndLife();
    StreetWatch* watch = s_watch = new StreetWatch;
    const float end = Clock::Time() + seconds;
    while (Clock::Time() < end && watch == s_watch) {
        watch->Look();
        co_await NextFrame{};
    }
}
Task<> WatchStreet(ScriptArguments arguments) {
    if (arguments.Count() < 2) co_return co_await Watch(arguments.Number(0));
    if (arguments.Text(1) != "meanwhile") throw ArgumentError("watchStreet knows no " + arguments.Text(1));
    Watch(arguments.Number(0)).Forget();
}
std::string DescribeStreet(IObjectResolver&, std::string_view) {
    return s_watch == nullptr ? "null" : s_watch->Describe();
}

const ScriptStep s_watchStreet{
    "watchStreet", "SECONDS [meanwhile]",
    "counts for the query street: people hit, red lights run, cars and people appearing from nowhere", &WatchStreet};
const Query s_street{"street", "what watchStreet saw of the traffic", &DescribeStreet};

}  // namespace
}  // namespace game
