#pragma once
#include <string>

namespace game {

/// Seconds as a stage's clock shows them: "01:15". Never below zero.
struct StageTime {
    static std::string ToText(float seconds);
};

}  // namespace game
