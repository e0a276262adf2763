#pragma once

namespace engine {

/// As authored (sRGB).
struct Color {
    float R = 1, G = 1, B = 1, A = 1;
    bool operator==(const Color&) const = default;
};

}  // namespace engine
