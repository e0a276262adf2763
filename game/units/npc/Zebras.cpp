/*
 * Keeps a register of crossings and finds the one at a point. The two vectors run in parallel, so
 * Add and Remove must change both at the same index.
 */
#include "game/units/npc/Zebras.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace game {
namespace {

std::vector<const IZebra*> s_zebras;
std::vector<Vector3> s_middles;  // one for each crossing; they never move

}  // namespace

std::span<const IZebra* const> Zebras::All() { return s_zebras; }
void Zebras::Add(const IZebra* zebra) {
    s_zebras.push_back(zebra);
    s_middles.push_back(zebra->ToWorld(Vector2{0}));
}
void Zebras::Remove(const IZebra* zebra) {
    const auto at = std::ranges::find(s_zebras, zebra) - s_zebras.begin();
    if (at == std::ssize(s_zebras)) return;
    s_zebras.erase(s_zebras.begin() + at);
    s_middles.erase(s_middles.begin() + at);
}

const IZebra* Zebras::At(Vector3 point, Vector2 margin) {
    // A cheap test on each axis before the virtual calls. A crossing reaching further than this
    // from its middle isn't found at its ends.
    constexpr float Farthest = 25;  // m from a crossing's middle, whatever the margin
    for (std::size_t i = 0; i < s_zebras.size(); ++i) {
        if (std::abs(s_middles[i].x - point.x) > Farthest || std::abs(s_middles[i].z - point.z) > Farthest) continue;
        const Vector2 place = s_zebras[i]->ToZebra(point), size = s_zebras[i]->HalfSize() + margin;
        // Where crossings overlap, the first registered wins. A negative margin shrinks the area:
        // -1.2 turns a half-size of 5 into 3.8.
        if (std::abs(place.x) <= size.x && std::abs(place.y) <= size.y) return s_zebras[i];
    }
    return nullptr;
}

}  // namespace game
