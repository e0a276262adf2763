#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// A painted picture for windows: content/pictures/NAME.png. Read when it is first seen, kept from then on.
struct StillPicture {
    int Width = 0, Height = 0;
    std::vector<std::uint8_t> Pixels;  // red, green, blue, alpha; the top row first; empty once the screen has it
    unsigned Texture = 0;              // 0: not on the screen yet

    static StillPicture* Find(std::string_view name);  // nullptr when there is none
};

}  // namespace engine
