#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/Font.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

namespace engine {

enum class TextAlign : std::uint8_t { Left, Centre, Right };
DESCRIBE_ENUM(TextAlign, Left, Centre, Right)
DESCRIBE_ENUM(FontStyle, Plain, Bold, Mono)

/// Text, with lines broken at blanks. Tags: <b> <i> <color=#rrggbbaa> <alpha=#aa> <size=28px> <size=75%> <sprite=0>
/// <mspace=0.6em>, each closed by </…>. Hidden text keeps its space.
class Text : public Graphic {
public:
    std::string Value;
    float Size = 28;  // canvas units
    FontStyle Style = FontStyle::Plain;
    TextAlign Align = TextAlign::Centre;
    TextAlign Upright = TextAlign::Centre;  // Left: at the top
    bool Wraps = true;
    bool HasTags = true;
    float Outline = 0;                    // 0..1, a dark outline for text over the world
    std::vector<engine::Sprite> Sprites;  // for <sprite=0>

    void SetText(std::string_view text);
    void SetText(std::string text) { SetText(std::string_view(text)); }
    const std::string& GetText() const { return Value; }
    void SetNumber(std::string_view before, std::int64_t number, std::string_view after = {});  // without allocating

    void Draw(UiBatch& batch) const override;
    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;

private:
    struct Piece {  // letters with the same look, in one line
        std::size_t From = 0, To = 0;
        float X = 0, Width = 0;  // canvas units
        float Size = 0, Spacing = 0;
        FontStyle Style = FontStyle::Plain;
        engine::Color Tint;
        bool HasTint = false, IsSlanted = false;
        int Sprite = -1;  // -1: letters
    };
    struct Line {
        std::size_t First = 0, Last = 0;  // pieces
        float Width = 0, Height = 0;
    };
    struct Broken {
        std::string Of;
        float Width = -1, Size = 0;
        FontStyle Style = FontStyle::Plain;
        std::vector<Piece> Pieces;
        std::vector<Line> Lines;
    };
    class Breaker;
    const Broken& Break(float width) const;
    mutable Broken _broken[2];  // for the preferred size, and for its actual size

    DESCRIBED(Text)
};

}  // namespace engine
