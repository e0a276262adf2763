/*
 * Prepares the game for benchmarks and measures processor time. BeginGame brings settings, random
 * numbers and frame loop to a known state before it starts loading the scene, so that runs can be
 * compared.
 */
#include "bench/game/CityGame.h"

#include <ctime>
#include <memory>

#include "engine/base/Random.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/LargePages.h"
#include "engine/scene/SceneLoading.h"
#include "engine/storage/Content.h"
#include "engine/storage/Preferences.h"

namespace game {
using namespace engine;

double UsedTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    // Converts both parts to ms: 2 s and 500,000 ns give 2000.5.
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void BeginGame(const std::filesystem::path& file) {
    UseLargePages();
    // Has to happen before Open, so that no preferences of an earlier run are read.
    std::filesystem::remove(file);
    FrameLoop::Reset();
    Random::SetSeed(1);
    Preferences::Open(file.string());
    // Like the real program, with a camera: visible things cost more.
    static std::shared_ptr<SceneLoading> loading;
    // The static pointer keeps the loading alive after this function returns, until the next call
    // replaces it.
    loading = SceneLoading::Start("Start", SceneMode::Single);
}

std::string ScriptNamed(const std::string& name) {
    return (std::filesystem::path(Content::Folder()).parent_path() / "bench/play" / (name + ".txt")).string();
}

}  // namespace game
