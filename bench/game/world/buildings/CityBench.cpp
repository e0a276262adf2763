#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "engine/container/ObjectResolver.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/start/RootLifetimeScope.h"

namespace game {
namespace {

/// Whole frames of the game, without a picture, while the hero runs up the avenue alone and chunks of the city come and
/// go.
void RunThroughTheCity(benchmark::State& state) {
    const auto file = std::filesystem::temp_directory_path() / ("city_" + std::to_string(getpid()) + ".json");
    FrameLoop::Reset();
    Preferences::Open(file.string());
    SceneObject* game = SceneObject::Create("Game", nullptr, false);
    game->Add<RootLifetimeScope>();
    game->SetActive(true);
    for (int i = 0; i < 180; ++i) FrameLoop::Step(1 / 60.0f);
    const std::string stick = InputAction::Find("Move")->Bindings.front().Path;
    for (auto _ : state) {
        InputControls::Write(stick, Vector2{0, 1});
        FrameLoop::Step(1 / 60.0f);
    }
    InputControls::Write(stick, Vector2{0});
    FrameLoop::Reset();
    Preferences::Close();
    std::filesystem::remove(file);
}
BENCHMARK(RunThroughTheCity)->Name("city/a frame of a run")->Unit(benchmark::kMillisecond)->Iterations(1500);

}  // namespace
}  // namespace game
