// Rare events in the city, which mustn't cause stutter: each is measured together with the following frame.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <functional>

#include "bench/game/CityGame.h"
#include "engine/base/Random.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationObstacle.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/program/Script.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/storage/Preferences.h"
#include "game/city/traffic/CarTrafficConfigurations.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcPlay.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/ICarPool.h"
#include "game/vehicles/damage/VehicleDamageController.h"

namespace game {
namespace {

// A started game for as long as the object lives. File is initialised before the constructor's
// body runs, so BeginGame gets a finished path. The other members are static because the game is
// reached through global access, so they need a living City although the compiler doesn't ask for
// one.
struct City {
    City() {
        BeginGame(File);
        Script script(ScriptNamed("start"));
        while (script.Advance()) Frame();
        for (int i = 0; i < 120; ++i) Frame();
    }
    ~City() {
        FrameLoop::Reset();
        Preferences::Close();
        std::filesystem::remove(File);
    }
    // Steps one frame of 1/60 s and returns the processor time it took in milliseconds, as the
    // difference of two UsedTime readings.
    static double Frame() {
        const double start = UsedTime();
        FrameLoop::Step(1 / 60.0f);
        return UsedTime() - start;
    }
    // Resolved anew at each call, so the position is the current one even after the hero has
    // moved.
    static Vector3 Hero() { return Query::Game().Resolve<IPlayerProvider>()->Player()->Body()->Position(); }
    std::filesystem::path File =
        std::filesystem::temp_directory_path() / ("rare_" + std::to_string(getpid()) + ".json");
};

/// The median of what each event adds to a frame, in ms; the counter has the worst.
void Measure(
    benchmark::State& state, int times, const std::function<void(int)>& happens,
    const std::function<void(int)>& prepare = [](int) {}) {
    // Has to come before the callbacks, which look up services of the running game.
    const City city;
    // All preparation is done before the first measurement, so its cost stays out of the results
    // and happens(i) can rely on the i-th thing being there.
    for (int i = 0; i < times; ++i) prepare(i);
    for (auto _ : state) {
        std::vector<double> costs;
        for (int i = 0; i < times; ++i) {
            std::vector<double> usual;
            for (int frame = 0; frame < 5; ++frame) usual.push_back(City::Frame());
            // Puts the median of the five frames at index 2, so a single slow frame doesn't
            // distort the baseline: 5, 9, 4, 5, 6 gives 5.
            std::ranges::nth_element(usual, usual.begin() + 2);
            const double start = UsedTime();
            happens(i);
            costs.push_back(UsedTime() - start + City::Frame() - usual[2]);
        }
        std::ranges::sort(costs);
        // A frame after an event can be faster than the usual one, which makes a cost negative, so
        // the median is held at zero or above. The library wants seconds, hence the division by
        // 1000.
        state.SetIterationTime(std::max(costs[costs.size() / 2], 0.0) / 1e3);
        state.counters["worst_ms"] = costs.back();
    }
}

// One person per event. The function takes nobody back, so later arrivals come on top of the
// earlier ones.
void NewPeople(benchmark::State& state) {
    Measure(state, 60, [](int) { NpcPlay::Bring("Student", 1, 25); });
}
// Person i is returned after 6 * i + 5 frames, because each earlier event uses five baseline
// frames and one following frame. The last of the sixty waits 359 frames, and the pointer kept
// here has to stay valid that long.
void PeopleGo(benchmark::State& state) {
    std::vector<IUnit*> people;
    Measure(
        state, 60, [&](int i) { Query::Game().Resolve<IUnitFactory>()->Return(people[static_cast<std::size_t>(i)]); },
        [&](int) {
            NpcPlay::Bring("Student", 1, 25);
            // No frame passes between the two calls, so this relies on the person just brought
            // being the last in the list at once.
            people.push_back(Query::Game().Resolve<INpcProvider>()->AliveNpcUnits().back());
        });
}
// Takes the first two kinds of the first time of day in turn, so that list needs at least two
// entries. The cars form a row with 5 between neighbours, from -50 for i = 0 to 45 for i = 19, so
// that they don't appear in one spot.
ICarAI* BringCar(int i) {
    const auto kinds = Query::Game().Resolve<ICarTrafficConfigurations>()->CarsByTimeOfDay()[0].Cars;
    return Query::Game().Resolve<ICarPool>()->Retrieve(*kinds[static_cast<std::size_t>(i) % 2],
                                                       City::Hero() + Vector3{i * 5 - 50, 8, 60}, {1, 0, 0, 0});
}
// BringCar returns a pointer, which std::function<void(int)> drops.
void NewCars(benchmark::State& state) { Measure(state, 20, &BringCar); }
// The cars are fetched in the preparation, so just their return falls into the event.
void CarsGo(benchmark::State& state) {
    std::vector<ICarAI*> cars;
    Measure(
        state, 20, [&](int i) { Query::Game().Resolve<ICarPool>()->Return(cars[static_cast<std::size_t>(i)]); },
        [&](int i) { cars.push_back(BringCar(i)); });
}
/// A car's first dent, which turns its body into a mesh.
void Dents(benchmark::State& state) {
    std::vector<ICarAI*> cars;
    Measure(
        state, 20,
        [&](int i) {
            const Transform& body = *cars[static_cast<std::size_t>(i)]->State().Body;
            const Vector3 ahead = body.Forward();
            // A made-up contact at the front of the car, 2.1 ahead of the body's position and 0.6
            // up, with a direction that points back at the car.
            const ContactPoint point{body.Position() + ahead * 2.1f + Vector3{0, 0.6f, 0}, -ahead};
            // No second car is needed: the car's own collider is given as the other one. The
            // velocity of 15 runs against the car's forward direction, as in a head-on hit. Points
            // refers to the local contact by address, so the contact must live until the call
            // returns.
            body.Object().Get<VehicleDamageController>()->OnCollision({.Other = body.Object().GetInChildren<Collider>(),
                                                                       .RelativeVelocity = ahead * -15.0f,
                                                                       .Points = {&point, 1}},
                                                                      false);
            // Turns a hit that left no mesh into an error, so it can't pass for a cheap dent.
            if (body.Object().GetInChildren<MeshRenderer>() == nullptr) state.SkipWithError("the car has no dent");
        },
        [&](int i) { cars.push_back(BringCar(i)); });
}
/// Around a car that stops, one tile per frame.
void MendGround(benchmark::State& state) {
    const City city;
    for (auto _ : state) {
        std::vector<double> costs;
        for (int i = 0; i < 40; ++i) {
            SceneObject* car = SceneObject::Create("Obstacle");
            // Spreads the obstacles over different ground: x goes from -60 to 57 in steps of 3,
            // and z takes seven values from -20 to 16. For i = 8 that is -36 and -14. None is
            // removed in the loop, so they add up.
            car->GetTransform().SetPosition(City::Hero() + Vector3{i * 3 - 60, 0, i % 7 * 6 - 20});
            car->Add<NavigationObstacle>()->HalfSize = {1, 1, 2.5f};
            for (int frame = 0; frame < 10; ++frame) {
                const double start = UsedTime();
                Navigation::Mend();
                // Calls of 0.02 ms or less are left out, since many calls with almost nothing to
                // do would pull the median down and hide what mending costs.
                if (const double cost = UsedTime() - start; cost > 0.02) costs.push_back(cost);
            }
        }
        std::ranges::sort(costs);
        state.SetIterationTime(costs[costs.size() / 2] / 1e3);
        state.counters["worst_ms"] = costs.back();
    }
}
/// To places all around, some of which can't be reached: in yards, on roofs, behind parked cars.
void SeekWays(benchmark::State& state) {
    const City city;
    const NavigationFilter people{Navigation::Agent("Humanoid"), ~0u};
    for (auto _ : state) {
        std::vector<double> with, without;
        std::vector<Vector3> corners;
        for (int i = 0; i < 2000; ++i) {
            const Vector3 wanted = City::Hero() + Vector3{Random::Range(-150.0f, 150.0f), Random::Range(-1.0f, 12.0f),
                                                          Random::Range(-150.0f, 150.0f)};
            Vector3 to{0};
            // Points without a place nearby are dropped uncounted, so reached and not_reached
            // together can be less than 2000.
            if (!Navigation::Nearest(wanted, 10, people, to)) continue;
            const double start = UsedTime();
            const PathState found = Navigation::FindPath(City::Hero(), to, people, corners);
            (found == PathState::Complete ? with : without).push_back(UsedTime() - start);
        }
        std::ranges::sort(with);
        std::ranges::sort(without);
        // The reported time is the median of the searches that didn't end in a complete path. The
        // complete ones show up in the counters alone. Either list may be empty, which gives 0.
        state.SetIterationTime(without.empty() ? 0 : without[without.size() / 2] / 1e3);
        state.counters["worst_ms"] = without.empty() ? 0 : without.back();
        state.counters["reached"] = static_cast<double>(with.size());
        state.counters["reached_ms"] = with.empty() ? 0 : with[with.size() / 2];
        state.counters["reached_worst_ms"] = with.empty() ? 0 : with.back();
        state.counters["not_reached"] = static_cast<double>(without.size());
    }
}
// One iteration is required: a second one would hand back the same people and cars again, as they
// are prepared just once. Manual time makes the library use the value from SetIterationTime
// instead of the whole loop, which includes the baseline frames.
#define RARELY(Function, Title) \
    BENCHMARK(Function)->Name(Title)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime()
RARELY(NewPeople, "rarely/a person is made");
RARELY(PeopleGo, "rarely/a person goes");
RARELY(NewCars, "rarely/a car is made");
RARELY(CarsGo, "rarely/a car goes");
RARELY(Dents, "rarely/a car is dented");
RARELY(MendGround, "rarely/the ground is mended round a car");
RARELY(SeekWays, "rarely/a way is sought where there is none");

}  // namespace
}  // namespace game
