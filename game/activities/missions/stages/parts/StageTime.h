#pragma once
#include <string>

namespace game {

/// Formats seconds like a stage's clock: "01:15". Never negative.
struct StageTime {
    static std::string ToText(float seconds);
};

}  // namespace game
