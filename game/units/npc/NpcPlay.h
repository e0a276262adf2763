#pragma once
#include <string_view>

namespace game {

/// For play scripts, tests and benchmarks.
struct NpcPlay {
    /// Spawns `count` NPCs of that preset, each with its own mind, on the pavement within `radius` metres of the hero.
    static void Bring(std::string_view preset, int count, float radius);
};

}  // namespace game
