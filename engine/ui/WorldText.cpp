#include "engine/ui/WorldText.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/text/Font.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

constexpr int Pixels = 64;  // of the letters in their texture

template <class Call> void ForLines(const std::string& text, const Call& call) {
    for (std::size_t from = 0; from <= text.size();) {
        std::size_t end = std::min(text.find('\n', from), text.size());
        call(std::string_view(text).substr(from, end - from));
        from = end + 1;
    }
}
float WidthOf(FontStyle style, std::string_view line) {  // pixels
    float width = 0;
    for (std::size_t at = 0; at < line.size();) width += Font::Advance(style, Pixels, NextLetter(line, at));
    return width;
}

}  // namespace

DESCRIBE(WorldText, Value, Size, Style, Align, Color, FacesCamera)

Bounds WorldText::MeasureBounds() const {
    float widest = 0, lines = 0;
    ForLines(Value, [&](std::string_view line) {
        widest = std::max(widest, WidthOf(Style, line));
        ++lines;
    });
    const Vector3 place = GetTransform().Position(), scale = GetTransform().WorldScale();
    const Vector3 reach{std::max(widest / Pixels, lines) * Size * std::max(std::abs(scale.x), std::abs(scale.y))};
    return {place - reach, place + reach};
}

void WorldText::Draw(EffectBatch& batch) const {
    engine::Color tone = Color;
    for (const Transform* at = &GetTransform(); at != nullptr; at = at->Parent()) {
        if (const auto* group = at->Object().Get<CanvasGroup>()) tone.A *= std::clamp(group->Alpha, 0.0f, 1.0f);
    }
    if (tone.A <= 0) return;
    const Transform& at = GetTransform();
    // Its front faces the viewer, so the object's right is on the left.
    const float metre = Size / Pixels;
    const Vector3 right = (FacesCamera ? batch.Right : -at.Right()) * (metre * at.WorldScale().x);
    const Vector3 up = (FacesCamera ? batch.Up : at.Up()) * (metre * at.WorldScale().y);

    float lines = 0, height = Font::LineHeight(Style, Pixels);
    ForLines(Value, [&](std::string_view) { ++lines; });
    float foot = lines * height / 2 - Font::Ascent(Style, Pixels);
    ForLines(Value, [&](std::string_view line) {
        float pen = Align == TextAlign::Left    ? 0
                    : Align == TextAlign::Right ? -WidthOf(Style, line)
                                                : -WidthOf(Style, line) / 2;
        for (std::size_t next = 0; next < line.size();) {
            const Glyph& glyph = Font::Get(Style, Pixels, NextLetter(line, next));
            const GlyphAtlas::Place& dots = glyph.Place;
            if (dots.Width > 0) {
                const auto width = static_cast<float>(dots.Width), tall = static_cast<float>(dots.Height);
                const Vector3 middle =
                    at.Position() + right * (pen + glyph.Left + width / 2) + up * (foot + glyph.Top - tall / 2);
                batch.AddPicture(
                    middle, right * (width / 2), up * (tall / 2), tone,
                    Vector2{dots.X, dots.Y} / static_cast<float>(GlyphAtlas::Size),
                    Vector2{dots.X + dots.Width, dots.Y + dots.Height} / static_cast<float>(GlyphAtlas::Size));
            }
            pen += glyph.Advance;
        }
        foot -= height;
    });
}

}  // namespace engine
