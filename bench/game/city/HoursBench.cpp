// A long stay in the city: everything created must be reused or freed.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <vector>

#include "bench/game/CityGame.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Device.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/storage/Preferences.h"

namespace game {
namespace {

using namespace engine;

double CountFrom(const SceneObject& object) {
    double count = 1;
    for (int i = 0; i < object.GetTransform().ChildCount(); ++i) {
        count += CountFrom(object.GetTransform().Child(i)->Object());
    }
    return count;
}

/// An hour, or HOURS=N, from place to place, with the police after the hero at every other one. The counters show the
/// highest numbers in the first third of the time and in the last.
void StayForHours(benchmark::State& state) {
    const std::filesystem::path file = std::filesystem::temp_directory_path() / ("hours_" + std::to_string(getpid()));
    const char* wanted = std::getenv("HOURS");
    const float seconds = 3600 * (wanted == nullptr ? 1 : static_cast<float>(std::atof(wanted)));
    const auto play = [](const std::string& name) {
        Script script(ScriptNamed(name));
        while (script.Advance()) FrameLoop::Step(1 / 30.0f);
    };
    for (auto _ : state) {
        std::vector<double> objects, megabytes;
        BeginGame(file);
        play("start");
        while (Clock::Time() < seconds) {
            play("round");
            objects.push_back(0);
            for (const Scene* scene : Scene::Loaded()) {
                for (const SceneObject* root : scene->Roots()) objects.back() += CountFrom(*root);
            }
            megabytes.push_back(static_cast<double>(Device::UsedHeapMemory()) / 1e6);
        }
        const auto tell = [&state](const std::string& name, const std::vector<double>& amounts) {
            const auto third = static_cast<std::ptrdiff_t>((amounts.size() + 2) / 3);
            state.counters[name + "_first"] = *std::max_element(amounts.begin(), amounts.begin() + third);
            state.counters[name + "_last"] = *std::max_element(amounts.end() - third, amounts.end());
        };
        tell("objects", objects);
        tell("heap_MB", megabytes);
    }
    FrameLoop::Reset();
    Preferences::Close();
    std::filesystem::remove(file);
}
BENCHMARK(StayForHours)->Name("hours/in the city")->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
}  // namespace game
