#include "engine/ui/Image.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/StillPicture.h"
#include "engine/ui/UiBatch.h"
#include "engine/ui/UiTransform.h"

namespace engine {

DESCRIBE_DERIVED(Image, Graphic, Sprite, Bottom, Radius, Border, Shadow, RingWidth, BorderColor, Fill, Amount,
                 KeepsAspect, Greyness, Dashes)

void Image::SetNativeSize() {
    constexpr float Native = 96;
    Rect().SetSize(Vector2{Native});
}

namespace {

/// With a little white over it; what can't be seen stays so.
Color Lit(Color color) {
    constexpr float Sheen = 0.14f;
    if (color.A <= 0) return color;
    const float alpha = Sheen + color.A * (1 - Sheen);
    for (float* part : {&color.R, &color.G, &color.B}) *part = (Sheen + *part * color.A * (1 - Sheen)) / alpha;
    color.A = alpha;
    return color;
}

}  // namespace

void Image::Draw(UiBatch& batch) const {
    engine::Rect rect = Rect().LocalRect();
    if (const SpriteDrawing* drawing = DrawingOf(Sprite)) {
        Vector2 size = rect.Size;
        if (KeepsAspect) size = Vector2{std::min(size.x, size.y)};
        int pixels =
            std::clamp(static_cast<int>(std::lround(std::max(size.x, size.y) * batch.PixelsPerUnit())), 4, 512);
        engine::Color color{Color.R * drawing->Tone.R, Color.G * drawing->Tone.G, Color.B * drawing->Tone.B,
                            Color.A * drawing->Tone.A};
        const float grey = color.R * 0.3f + color.G * 0.59f + color.B * 0.11f;
        for (float* part : {&color.R, &color.G, &color.B}) *part += (grey - *part) * Greyness;
        if (IsLit) color = Lit(color);
        batch.DrawGlyph(DrawIcon(drawing->Path, pixels), rect.Centre(), size, color);
        return;
    }
    if (Sprite.Value()) {
        if (StillPicture* picture = StillPicture::Find(*Sprite.Value())) {
            return batch.Picture(*picture, rect.Centre(), rect.Size, Color, Greyness);
        }
    }
    BoxStyle style;
    style.Top = Color;
    style.Bottom = Bottom.A > 0 ? engine::Color{Bottom.R, Bottom.G, Bottom.B, Bottom.A * Color.A} : Color;
    style.Radius = Radius;
    style.Border = Border;
    style.BorderColor = BorderColor;
    style.Shadow = Shadow;
    style.RingWidth = RingWidth;
    float amount = std::clamp(Amount, 0.0f, 1.0f);
    if (Sprite.Value()) {  // one that nobody has drawn yet
        style.Radius = std::min(rect.Size.x, rect.Size.y) * 0.2f;
        style.Top.A *= 0.25f;
        style.Bottom.A *= 0.25f;
    }
    if (IsLit) {
        style.Top = Lit(style.Top);
        style.Bottom = Lit(style.Bottom);
    }
    switch (Fill) {
        case ImageFill::All:
            break;
        case ImageFill::Right:
            style.Cut[1] = amount;
            break;
        case ImageFill::Left:
            style.Cut[0] = 1 - amount;
            break;
        case ImageFill::Up:
            style.CutUp[1] = amount;
            break;
        case ImageFill::Down:
            style.CutUp[0] = 1 - amount;
            break;
        case ImageFill::Radial:
            style.IsRadial = true;
            style.FillTo = amount;
            break;
    }
    if (Dashes <= 0) return batch.Box(rect.Centre(), rect.Size, style);
    constexpr float Share = 0.6f, Most = 500;
    float pitch = rect.Size.x / std::min(Dashes, Most);
    for (float from = 0; from < rect.Size.x - pitch * 0.01f; from += pitch) {
        float length = std::min(pitch * Share, rect.Size.x - from);
        batch.Box({rect.Min.x + from + length / 2, rect.Centre().y}, {length, rect.Size.y}, style);
    }
}

}  // namespace engine
