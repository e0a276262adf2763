/*
 * Times baking a navigation mesh and searching a path on it. Blocks describes a flat ground with
 * 600 houses; Bake times the build itself, while Path200m builds and loads the mesh once before
 * its timed searches.
 */
#include <benchmark/benchmark.h>

#include <vector>

#include "engine/loop/FrameLoop.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationBake.h"

namespace engine {
namespace {

/// 30 blocks of 60 by 60 m with streets between them, each with 20 houses round a yard.
NavigationSource Blocks() {
    NavigationSource source;
    source.Points = {{-215, 0, -180}, {-215, 0, 180}, {215, 0, 180}, {215, 0, -180}};
    source.Triangles = {0, 1, 2, 0, 2, 3};
    for (int block = 0; block < 30; ++block) {
        // Centres are 70 m apart, which leaves 10 m for streets. Block 7 is in column 1, row 1, so
        // at (-105, -70).
        const Vector2 middle{static_cast<float>(block % 6) * 70 - 175, static_cast<float>(block / 6) * 70 - 140};
        for (int house = 0; house < 20; ++house) {
            // Houses 0 to 9 form two rows along x, 10 to 19 two columns along the other axis.
            // House 12 has along 0 and side 24, so it stands at middle + (24, 0).
            const float along = static_cast<float>(house % 5) * 11 - 22, side = house / 5 % 2 == 0 ? 24.0f : -24.0f;
            const Vector2 at = middle + (house < 10 ? Vector2{along, side} : Vector2{side, along * 0.6f});
            const Vector2 half = house < 10 ? Vector2{5, 5} : Vector2{5, 3};
            source.Volumes.push_back(
                {{at - half, {at.x + half.x, at.y - half.y}, at + half, {at.x - half.x, at.y + half.y}},
                 -1,
                 10,
                 NavigationArea::None,
                 false});
        }
    }
    return source;
}

void Bake(benchmark::State& state) {
    const NavigationSource source = Blocks();
    for (auto _ : state) benchmark::DoNotOptimize(BakeNavigation(source));
}
BENCHMARK(Bake)->Unit(benchmark::kMillisecond);

void Path200m(benchmark::State& state) {
    FrameLoop::Reset();
    Navigation::Load(BakeNavigation(Blocks()));
    const NavigationFilter people{Navigation::Agent("Humanoid"), ~0u};
    std::vector<Vector3> corners;
    // From the yard of block 7 to that of block 21, about 198 m in a straight line.
    for (auto _ : state)
        if (Navigation::FindPath({-105, 0, -70}, {35, 0, 70}, people, corners) != PathState::Complete)
            state.SkipWithError("no way");
    Navigation::Clear();
}
BENCHMARK(Path200m)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
