#pragma once
#include <string_view>

namespace game {

/// For play scripts, tests and benchmarks.
struct NpcPlay {
    /// So many of that preset, with minds of their own, on the pavement up to so many metres from the hero.
    static void Bring(std::string_view preset, int count, float radius);
};

}  // namespace game
