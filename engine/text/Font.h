#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

/// One texture with everything small and single-coloured in windows: letters and icons. Each pixel says how much of it
/// is covered.
struct GlyphAtlas {
    static constexpr int Size = 2048;
    struct Place {
        int X = 0, Y = 0, Width = 0, Height = 0;  // Width 0: nothing to draw
    };
    /// Makes room and copies the pixels, top row first.
    static Place Add(int width, int height, const std::uint8_t* dots, int stride);
    static const std::vector<std::uint8_t>& Dots();
    static int Version();     // grows with each change; all places are forgotten when it is full
    static int Generation();  // grows when all places are forgotten
};

struct Glyph {
    GlyphAtlas::Place Place;
    float Left = 0, Top = 0;  // pixels from the pen to its upper left corner, y up
    float Advance = 0;        // pixels
};

enum class FontStyle : std::uint8_t { Plain, Bold, Mono };

/// Letters at a size in whole pixels.
struct Font {
    static const Glyph& Get(FontStyle style, int pixels, char32_t letter);
    static float Advance(FontStyle style, int pixels, char32_t letter);
    static float Ascent(FontStyle style, int pixels);  // of a line, above the baseline
    static float LineHeight(FontStyle style, int pixels);
};

/// Draws an icon from a path ("M 0 0 L 10 0 C … Z", y down, in a square of 24), white, at the given size.
const Glyph& DrawIcon(const std::string& path, int pixels);

/// The next letter of a UTF-8 text; moves `at` past it. Returns a question mark for an invalid one.
char32_t NextLetter(std::string_view text, std::size_t& at);

}  // namespace engine
