// What play scripts say to the yard, and ask it.
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/Query.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "game/yard/YardCar.h"
#include "game/yard/YardPerson.h"

namespace game {
namespace {

template <class T> T& Find(const char* what) {
    T* found = Scene::FindFirst<T>();
    if (found == nullptr) throw InvalidOperationError(std::string("There is no ") + what + " here");
    return *found;
}

Task<> DriveCar(ScriptArguments arguments) {
    Find<YardCar>("yard car").Drive(arguments.Number(0), arguments.Number(1), arguments.Number(2));
    co_await RealSeconds{arguments.Number(3, 0)};
}
Task<> WalkPerson(ScriptArguments arguments) {
    Find<YardPerson>("yard person")
        .WalkTo({arguments.Number(0), arguments.Number(1), arguments.Number(2)}, arguments.Number(3, 0) != 0);
    co_return;
}

const ScriptStep s_drive{"yardDrive", "THROTTLE BRAKE STEERING [SECONDS]", "the yard's car drives", &DriveCar};
const ScriptStep s_walk{"yardWalk", "X Y Z [STRAIGHT]", "the yard's person walks there", &WalkPerson};

std::string DescribeCar(IObjectResolver&, std::string_view) {
    const YardCar& car = Find<YardCar>("yard car");
    const Vector3 at = car.GetTransform().Position();
    const RigidBody& body = car.Body();
    return "{\"x\": " + JsonNumber(at.x) + ", \"y\": " + JsonNumber(at.y) + ", \"z\": " + JsonNumber(at.z) +
           ", \"kmh\": " + std::to_string(std::lround(car.Speed() * 3.6f)) +
           ", \"turns\": " + JsonNumber(body.AngularVelocity().y) +
           ", \"wheels\": " + std::to_string(car.WheelsOnGround()) +
           ", \"upright\": " + (car.GetTransform().Up().y > 0.9f ? "true" : "false") +
           ", \"rests\": " + (body.IsSleeping() ? "true" : "false") + "}";
}
std::string DescribePerson(IObjectResolver&, std::string_view) {
    const YardPerson& person = Find<YardPerson>("yard person");
    const Vector3 at = person.GetTransform().Position();
    const std::string state = NameOf(person.GetState());
    return "{\"state\": " + JsonText(state) + ", \"x\": " + JsonNumber(at.x) + ", \"y\": " + JsonNumber(at.y) +
           ", \"z\": " + JsonNumber(at.z) + ", \"floor\": " + std::to_string(std::lround(at.y / 3.06f)) + "}";
}

const Query s_car{"yardCar", "the yard's car", &DescribeCar};
const Query s_person{"yardPerson", "the yard's person", &DescribePerson};

}  // namespace
}  // namespace game
