// Lets play scripts control the yard and query it.
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/base/Errors.h"
#include "engine/container/Query.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "game/yard/YardCar.h"
#include "game/yard/YardPerson.h"

namespace game {
namespace {

// Script steps direct the yard's car and person, and queries report how they are doing. All of
// them go through Find, which looks the component up again on each call and throws if the scene
// has none, so no pointer is kept between calls. The queries copy what they read into small
// described structs.
template <class T> T& Find(const char* what) {
    T* found = Scene::FindFirst<T>();
    if (found == nullptr) throw InvalidOperationError(std::string("There is no ") + what + " here");
    return *found;
}

Task<> DriveCar(ScriptArguments arguments) {
    Find<YardCar>("yard car").Drive(arguments.Number(0), arguments.Number(1), arguments.Number(2));
    // The controls are set once, before the wait. The seconds, 0 if left out, only delay the end
    // of the step; nothing here releases the controls afterwards.
    co_await RealSeconds{arguments.Number(3, 0)};
}
// Ends as soon as the target is set, not on arrival; a script can follow the progress through the
// state in yardPerson.
Task<> WalkPerson(ScriptArguments arguments) {
    Find<YardPerson>("yard person")
        .WalkTo({arguments.Number(0), arguments.Number(1), arguments.Number(2)}, arguments.Number(3, 0) != 0);
    co_return;
}

const ScriptStep s_drive{"yardDrive", "THROTTLE BRAKE STEERING [SECONDS]", "the yard's car drives", &DriveCar};
const ScriptStep s_walk{"yardWalk", "X Y Z [STRAIGHT]", "the yard's person walks there", &WalkPerson};

struct YardCarAnswer {
    DESCRIBED(YardCarAnswer)
    float x = 0, y = 0, z = 0;  // m
    long kmh = 0;
    float turns = 0;  // radians per second
    int wheels = 0;   // touching the ground
    bool upright = false, rests = false;
};
DESCRIBE(YardCarAnswer, x, y, z, kmh, turns, wheels, upright, rests)

struct YardPersonAnswer {
    DESCRIBED(YardPersonAnswer)
    std::string state;
    float x = 0, y = 0, z = 0;  // m
    long floor = 0;             // of the house
};
DESCRIBE(YardPersonAnswer, state, x, y, z, floor)

YardCarAnswer DescribeCar(IObjectResolver&, std::string_view) {
    const YardCar& car = Find<YardCar>("yard car");
    const Vector3 at = car.GetTransform().Position();
    const RigidBody& body = car.Body();
    // A speed of 10 gives 36 km/h. Upright allows a tilt of about 25 degrees, where the up
    // vector's y is still above 0.9.
    return {.x = at.x,
            .y = at.y,
            .z = at.z,
            .kmh = std::lround(car.Speed() * 3.6f),
            .turns = body.AngularVelocity().y,
            .wheels = car.WheelsOnGround(),
            .upright = car.GetTransform().Up().y > 0.9f,
            .rests = body.IsSleeping()};
}
YardPersonAnswer DescribePerson(IObjectResolver&, std::string_view) {
    const YardPerson& person = Find<YardPerson>("yard person");
    const Vector3 at = person.GetTransform().Position();
    // Rounds to the nearest floor, with 3.06 m for each: a height of 1.5 m gives 0, and 1.6 m
    // already gives 1.
    return {NameOf(person.GetState()), at.x, at.y, at.z, std::lround(at.y / 3.06f)};
}

const Query s_car{"yardCar", "the yard's car", &DescribeCar};
const Query s_person{"yardPerson", "the yard's person", &DescribePerson};

}  // namespace
}  // namespace game
