#pragma once
#include <string>

namespace game {

/// Formats seconds for a stage's clock: "01:15". Never below zero.
struct StageTime {
    static std::string ToText(float seconds);
};

}  // namespace game
