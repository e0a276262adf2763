#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// A painted picture for windows: content/pictures/NAME.png. Loaded when first shown, and then kept.
struct StillPicture {
    int Width = 0, Height = 0;
    std::vector<std::uint8_t> Pixels;  // red, green, blue, alpha; top row first; empty once uploaded
    unsigned Texture = 0;              // 0: not uploaded yet

    static StillPicture* Find(std::string_view name);  // nullptr if there is none
};

}  // namespace engine
