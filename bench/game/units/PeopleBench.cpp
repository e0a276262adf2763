/*
 * Measures people in the yard at three levels: whole frames, the update of their minds, and a
 * single search for a plan. All three benchmarks keep a YardWithPeople alive while they run. Its
 * constructor starts the game, loads the scene and brings the people, and its destructor shuts the
 * game down. The benchmarks then work on the global game through Query and the static Step.
 */
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>

#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/common/scene/ISceneLoader.h"
#include "game/planner/GoalPlannerSettings.h"
#include "game/planner/search/AStar.h"
#include "game/start/RootLifetimeScope.h"
#include "game/units/minds/UnitAgent.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLogicUpdateManager.h"
#include "game/units/npc/NpcPlay.h"

namespace game {
namespace {

/// The game without a picture, with this many citizens strolling in the yard.
struct YardWithPeople {
    explicit YardWithPeople(int count) {
        FrameLoop::Reset();
        Preferences::Open(File.string());
        SceneObject* game = SceneObject::Create("Game", nullptr, false);
        game->Add<RootLifetimeScope>();
        game->SetActive(true);
        // The steps between the stages let the game run on, since neither the loading nor the
        // moving below is awaited.
        Step(60);
        Query::Game().Resolve<ISceneLoader>()->Load("Yard", false).Forget();
        Step(4);
        Query::Game().Resolve<IPlayerRepositioningService>()->TryMoveToSpawnPoint().Forget();
        NpcPlay::Bring("Student", count, 15);
        Step(120);
    }
    ~YardWithPeople() {
        FrameLoop::Reset();
        Preferences::Close();
        std::filesystem::remove(File);
    }
    static void Step(int frames) {
        for (int i = 0; i < frames; ++i) FrameLoop::Step(1 / 60.0f);
    }
    // Initialised before the constructor's body, which opens it, and kept so that the destructor
    // can delete the same file.
    std::filesystem::path File =
        std::filesystem::temp_directory_path() / ("people_" + std::to_string(getpid()) + ".json");
};

/// Whole frames. Without people, this is the cost of the rest of the game.
void MovePeople(benchmark::State& state) {
    // Needs a name although nothing reads it: a temporary would be destroyed at once, and the game
    // with it.
    const YardWithPeople yard(static_cast<int>(state.range(0)));
    for (auto _ : state) YardWithPeople::Step(1);
}
BENCHMARK(MovePeople)->Name("people/a frame with so many walking")->Unit(benchmark::kMillisecond)->Arg(0)->Arg(100);

/// Their share of each frame: senses, goals, actions, paths.
void Think(benchmark::State& state) {
    const YardWithPeople yard(static_cast<int>(state.range(0)));
    auto* minds = Query::Game().Resolve<NpcLogicUpdateManager>();
    for (auto _ : state) {
        // Lets the game move on, so the minds meet a new situation each time. This step isn't
        // timed; just the Tick after it is.
        YardWithPeople::Step(1);
        const auto start = std::chrono::steady_clock::now();
        minds->Tick();
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
}
// The count is fixed because the library otherwise repeats until the manual time adds up to its
// minimum, and the untimed frames would make that slow. 600 iterations are ten seconds of game
// time.
BENCHMARK(Think)
    ->Name("people/so many minds in a frame")
    ->Unit(benchmark::kMillisecond)
    ->Arg(50)
    ->Iterations(600)
    ->UseManualTime();

/// A complete search, which the planners spread over several frames.
void Plan(benchmark::State& state) {
    const YardWithPeople yard(1);
    const auto people = Query::Game().Resolve<INpcProvider>()->ActiveNPC().Items();
    // Looks for somebody with more than one goal; the last goal in that set is the one planned for
    // below.
    const auto stroller = std::find_if(people.begin(), people.end(),
                                       [](const NpcController* npc) { return npc->GetAgent()->GoalSet().size() > 1; });
    UnitAgent& agent = *(*stroller)->GetAgent();
    const GoalPlannerSettings settings;
    AStar search(settings.MaxNodesToExpand);
    const WorldState& goal = agent.GoalSet().back()->GoalState();
    // No frame is stepped in this loop, so the agent and the goal stay as they were and each
    // iteration repeats the same search.
    for (auto _ : state) {
        const ActionNode* leaf = search.Run(agent, goal, settings);
        // A search that ends without a plan is reported as an error, since its time would say
        // nothing about finding one.
        if (leaf == nullptr || !leaf->HasPlan()) state.SkipWithError("There is no way to it");
    }
    state.counters["nodes"] = search.GeneratedNodes();
    search.Clear();
}
BENCHMARK(Plan)->Name("people/a plan for a stroll")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
