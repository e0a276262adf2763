/*
 * Times whole game frames in the Yard scene, with nobody added and with a hundred people. The
 * single function opens a preferences file, starts the game, loads the scene, moves the player and
 * brings the people, stepping frames between these stages. The timed loop then steps one frame per
 * iteration, and the end undoes the setup.
 */
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/Features/PlayerRepositioning/IPlayerRepositioningService.h"
#include "game/Infrastructure/Installers/RootLifetimeScope.h"
#include "game/Utility/Scenes/ISceneLoader.h"
#include "game/Units/NPC/NpcPlay.h"

namespace game {
namespace {

/// Whole frames of the game with so many others walking in the yard, without a picture. Without anybody it is what the
/// rest of the game costs.
void MovePeople(benchmark::State& state) {
    // The process id in the name keeps two runs at the same time from sharing a file.
    const auto file = std::filesystem::temp_directory_path() / ("people_" + std::to_string(getpid()) + ".json");
    FrameLoop::Reset();
    Preferences::Open(file.string());
    SceneObject* game = SceneObject::Create("Game", nullptr, false);
    game->Add<RootLifetimeScope>();
    game->SetActive(true);
    for (int i = 0; i < 60; ++i) FrameLoop::Step(1 / 60.0f);
    Query::Game().Resolve<ISceneLoader>()->Load("Yard", false).Forget();
    for (int i = 0; i < 4; ++i) FrameLoop::Step(1 / 60.0f);
    Query::Game().Resolve<IPlayerRepositioningService>()->TryMoveToSpawnPoint().Forget();
    NpcPlay::Bring("Student", static_cast<int>(state.range(0)), 15);
    // Two seconds of game time pass before timing, so the frames right after the arrival aren't
    // measured.
    for (int i = 0; i < 120; ++i) FrameLoop::Step(1 / 60.0f);
    for (auto _ : state) FrameLoop::Step(1 / 60.0f);
    FrameLoop::Reset();
    Preferences::Close();
    std::filesystem::remove(file);
}
BENCHMARK(MovePeople)->Name("people/a frame with so many walking")->Unit(benchmark::kMillisecond)->Arg(0)->Arg(100);

}  // namespace
}  // namespace game
