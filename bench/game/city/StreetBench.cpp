/*
 * Measures scripted play in the street, with each run of the game in a forked child, so the parent
 * process starts no game here. PlayStreet calls PlayAlone several times with one script. There the
 * child runs Play and sends its frame costs through a pipe, and the parent keeps the smallest cost
 * of each frame. StartGame forks too, but needs no pipe, because it reads the processor time that
 * the system records for children that have ended.
 */
#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <optional>
#include <string>
#include <vector>

#include "bench/game/Bursts.h"
#include "bench/game/CityGame.h"
#include "engine/base/Errors.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Script.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/units/npc/INpcProvider.h"

namespace game {
namespace {

namespace fs = std::filesystem;

struct Frames {
    // One entry per step of the script, in order of play, so the same index means the same moment
    // in equal runs.
    std::vector<double> Costs;    // ms
    double People = 0, Cars = 0;  // on average
};

/// Played by a script in bench/play/. Frames count once the hero is in the city. With BURSTS=FILE, it writes the
/// functions that made single frames slow to that file.
Frames Play(const std::string& name) {
    const fs::path file = fs::temp_directory_path() / ("street_" + std::to_string(getpid()) + ".json");
    BeginGame(file);
    // Five seconds of game time, which aren't recorded.
    for (int i = 0; i < 300; ++i) FrameLoop::Step(1 / 60.0f);

    Frames frames;
    int counts = 0;
    Script script(ScriptNamed(name));
    std::optional<Bursts> bursts;
    if (std::getenv("BURSTS") != nullptr) bursts.emplace();
    while (script.Advance()) {
        const double start = UsedTime();
        FrameLoop::Step(1 / 60.0f);
        frames.Costs.push_back(UsedTime() - start);
        if (bursts) bursts->EndFrame(frames.Costs.back());
        // People and cars are counted at every sixtieth frame, after its cost has been taken, so
        // the counting isn't measured. A script of 150 frames gives two samples.
        if (frames.Costs.size() % 60 != 0) continue;
        ++counts;
        frames.People += static_cast<double>(Query::Game().Resolve<INpcProvider>()->ActiveNPC().Items().size());
        frames.Cars += static_cast<double>(Query::Game().Resolve<ICarTrafficService>()->TrafficCars().size());
    }
    if (bursts) {
        // Opening the file empties it, so after several runs it holds those of the last one.
        std::ofstream told(std::getenv("BURSTS"));
        bursts->Write(told);
    }
    // A script shorter than 60 frames has no samples, and then the average is 0 instead of 0 / 0.
    frames.People /= std::max(counts, 1);
    frames.Cars /= std::max(counts, 1);
    fs::remove(file);
    return frames;
}

/// In a separate process, so each run starts from the same state.
Frames PlayAlone(const std::string& name) {
    // ends[0] is for reading and ends[1] for writing. After the fork both processes hold both
    // ends, so each closes the one it doesn't use.
    int ends[2];
    if (pipe(ends) != 0) throw InvalidOperationError("There is no pipe for a run");
    const pid_t child = fork();
    if (child == 0) {
        close(ends[0]);
        const Frames frames = Play(name);
        // The message is plain doubles: the costs, then People, then Cars. Both sides are the same
        // program, so they agree on size and byte order. The parent takes the last two off in
        // reverse.
        std::vector<double> told = frames.Costs;
        told.push_back(frames.People);
        told.push_back(frames.Cars);
        const char* data = reinterpret_cast<const char*>(told.data());
        // A pipe holds less than a long run produces, and write may accept just a part, so this
        // goes on from where the last call stopped.
        for (std::size_t left = told.size() * sizeof(double); left > 0;) {
            const ssize_t written = write(ends[1], data, left);
            if (written <= 0) _exit(1);
            data += written;
            left -= static_cast<std::size_t>(written);
        }
        // Unlike exit, _exit runs no exit handlers and doesn't flush the output buffers copied
        // from the parent, which would otherwise print their contents twice.
        _exit(0);
    }
    // Must happen before reading: while the parent itself holds a writing end, read would never
    // report the end of the data.
    close(ends[1]);
    std::string text;
    char part[65536];
    // Read to the end before waiting for the child. The other way round, the child could block on
    // a full pipe while the parent waits for it to finish.
    for (ssize_t count = 0; (count = read(ends[0], part, sizeof(part))) > 0;)
        text.append(part, static_cast<std::size_t>(count));
    close(ends[0]);
    int status = 0;
    waitpid(child, &status, 0);
    // The status is nonzero both after a failed exit and after a crash. Fewer than three doubles
    // means there isn't even one frame besides the two averages.
    if (status != 0 || text.size() < 3 * sizeof(double)) throw InvalidOperationError("The street's run failed");
    Frames frames;
    frames.Costs.resize(text.size() / sizeof(double));
    // Copied byte by byte into real doubles, since the string's buffer needn't be aligned for
    // them.
    std::copy(text.begin(), text.end(), reinterpret_cast<char*>(frames.Costs.data()));
    frames.Cars = frames.Costs.back();
    frames.Costs.pop_back();
    frames.People = frames.Costs.back();
    frames.Costs.pop_back();
    return frames;
}

/// Processor time of all threads from the first frame until the hero is in the city; the smallest of several equal
/// runs.
void StartGame(benchmark::State& state) {
    for (auto _ : state) {
        const auto used = [] {
            rusage usage{};
            // RUSAGE_CHILDREN covers children that have ended and been waited for. That is why the
            // second reading comes after waitpid, and why the difference belongs to this child
            // alone.
            getrusage(RUSAGE_CHILDREN, &usage);
            const auto seconds = [](timeval time) {
                return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_usec) / 1e6;
            };
            return seconds(usage.ru_utime) + seconds(usage.ru_stime);
        };
        const double before = used();
        const pid_t child = fork();
        if (child == 0) {
            const fs::path file = fs::temp_directory_path() / ("start_" + std::to_string(getpid()) + ".json");
            BeginGame(file);
            Script script(ScriptNamed("start"));
            while (script.Advance()) FrameLoop::Step(1 / 60.0f);
            fs::remove(file);
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        if (status != 0) state.SkipWithError("the start failed");
        state.SetIterationTime(used() - before);
    }
}
BENCHMARK(StartGame)
    ->Name("street/start until the hero walks")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1)
    ->Repetitions(5)
    ->ReportAggregatesOnly()
    ->ComputeStatistics("least", [](const std::vector<double>& runs) { return *std::ranges::min_element(runs); })
    ->UseManualTime();

/// Takes the smallest cost of each frame over several equal runs: a busy machine causes false peaks, but rarely twice
/// at the same place.
void PlayStreet(benchmark::State& state, const std::string& script, int runs) {
    for (auto _ : state) {
        Frames least = PlayAlone(script);
        for (int run = 1; run < runs; ++run) {
            const Frames again = PlayAlone(script);
            // With different lengths, the same index would no longer mean the same moment. The
            // loop below still stops at the shorter run.
            if (again.Costs.size() != least.Costs.size()) state.SkipWithError("equal runs differ");
            for (std::size_t i = 0; i < std::min(least.Costs.size(), again.Costs.size()); ++i)
                least.Costs[i] = std::min(least.Costs[i], again.Costs[i]);
        }
        // Written before the sorting below, so the lines follow the order of play.
        if (const char* to = std::getenv("FRAMES")) {
            std::ofstream out(to);
            for (double cost : least.Costs) out << cost << "\n";
        }
        std::vector<double>& costs = least.Costs;
        const double sum = std::accumulate(costs.begin(), costs.end(), 0.0);
        std::sort(costs.begin(), costs.end());
        state.SetIterationTime(sum / static_cast<double>(costs.size()) / 1e3);
        // Of 600 sorted costs this takes index 594, with five above it.
        state.counters["99%_ms"] = costs[costs.size() * 99 / 100];
        state.counters["worst_ms"] = costs.back();
        // upper_bound leaves out costs of exactly 8, so just the frames above it count.
        state.counters["over_8_ms"] =
            static_cast<double>(costs.end() - std::upper_bound(costs.begin(), costs.end(), 8));
        // The averages come from the first run; the others contribute frame costs alone.
        state.counters["people"] = least.People;
        state.counters["cars"] = least.Cars;
    }
}
BENCHMARK_CAPTURE(PlayStreet, five stars, "fiveStars", 3)
    ->Name("street/a frame with five stars at night")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1)
    ->UseManualTime();
BENCHMARK_CAPTURE(PlayStreet, ten minutes, "tenMinutes", 2)
    ->Name("street/a frame in ten minutes of play")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1)
    ->UseManualTime();

}  // namespace
}  // namespace game
