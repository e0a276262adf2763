/*
 * Times the layout of a window tree and gathering it for drawing. Both benchmarks build the same
 * canvas with MakeWindows and run one layout before timing. For Gather this is needed, as drawing
 * follows the layout.
 */
#include <benchmark/benchmark.h>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiTree.h"
#include "engine/ui/Windows.h"

namespace engine {
namespace {

/// 20 cards of 10 rows with 4 elements each.
void MakeWindows() {
    SceneObject* canvas = SceneObject::CreateCanvas("Canvas");
    // The outer bracket stays open here, so that rows can be appended; the call of Read adds the
    // closing one.
    std::string card = R"(["column card", {"pad": 5, "gap": 4, "fit": true})";
    for (int i = 0; i < 10; ++i) {
        card +=
            R"(, ["row r", {"gap": 5}, ["box a", {"pref": [20, 20]}], ["text t", {"text": "A few words", "size": 16}],
                     ["box b", {"pref": [20, 20], "flex": [1, 0]}], ["text u", {"text": "120", "size": 16}]])";
    }
    // 20 cards with 10 rows, and 5 elements per row counting the row itself, give 1,000 elements
    // and the cards.
    for (int i = 0; i < 20; ++i) Windows::Read(card + "]", "card", &canvas->GetTransform());
}

void Layout(benchmark::State& state) {
    MakeWindows();
    Canvas::LayoutNow();
    for (auto _ : state) Canvas::LayoutNow();
    FrameLoop::Reset();
}
BENCHMARK(Layout)->Unit(benchmark::kMicrosecond)->Name("ui/layout of 1,000 elements");

void Gather(benchmark::State& state) {
    MakeWindows();
    Canvas::LayoutNow();
    UiBatch batch;
    for (auto _ : state) UiTree::Draw(batch);
    FrameLoop::Reset();
}
BENCHMARK(Gather)->Unit(benchmark::kMicrosecond)->Name("ui/gather 1,000 elements for drawing");

}  // namespace
}  // namespace engine
