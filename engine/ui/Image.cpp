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

/// Brightened with a little white, unless it is invisible.
Color Lit(Color color) {
    constexpr float Sheen = 0.14f;
    if (color.A <= 0) return color;
    const float alpha = Sheen + color.A * (1 - Sheen);
    for (float* part : {&color.R, &color.G, &color.B}) *part = (Sheen + *part * color.A * (1 - Sheen)) / alpha;
    color.A = alpha;
    return color;
}

void DrawSprite(const Image& image, const SpriteDrawing& drawing, const Rect& rect, UiBatch& batch) {
    const Vector2 size = image.KeepsAspect ? Vector2{std::min(rect.Size.x, rect.Size.y)} : rect.Size;
    const int pixels =
        std::clamp(static_cast<int>(std::lround(std::max(size.x, size.y) * batch.PixelsPerUnit())), 4, 512);
    Color color{image.Color.R * drawing.Tone.R, image.Color.G * drawing.Tone.G, image.Color.B * drawing.Tone.B,
                image.Color.A * drawing.Tone.A};
    const float grey = color.R * 0.3f + color.G * 0.59f + color.B * 0.11f;
    for (float* part : {&color.R, &color.G, &color.B}) *part += (grey - *part) * image.Greyness;
    batch.DrawGlyph(DrawIcon(drawing.Path, pixels), rect.Centre(), size, image.IsLit ? Lit(color) : color);
}

void Cut(BoxStyle& style, ImageFill fill, float amount) {
    switch (fill) {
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
}

BoxStyle StyleOf(const Image& image, Vector2 size) {
    BoxStyle style;
    const Color &top = image.Color, &bottom = image.Bottom;
    style.Top = top;
    style.Bottom = bottom.A > 0 ? Color{bottom.R, bottom.G, bottom.B, bottom.A * top.A} : top;
    style.Radius = image.Radius;
    style.Border = image.Border;
    style.BorderColor = image.BorderColor;
    style.Shadow = image.Shadow;
    style.RingWidth = image.RingWidth;
    if (image.Sprite.Value()) {  // a sprite without a drawing yet
        style.Radius = std::min(size.x, size.y) * 0.2f;
        style.Top.A *= 0.25f;
        style.Bottom.A *= 0.25f;
    }
    if (image.IsLit) {
        style.Top = Lit(style.Top);
        style.Bottom = Lit(style.Bottom);
    }
    Cut(style, image.Fill, std::clamp(image.Amount, 0.0f, 1.0f));
    return style;
}

}  // namespace

void Image::Draw(UiBatch& batch) const {
    const engine::Rect rect = Rect().LocalRect();
    if (const SpriteDrawing* drawing = DrawingOf(Sprite)) return DrawSprite(*this, *drawing, rect, batch);
    if (Sprite.Value()) {
        if (StillPicture* picture = StillPicture::Find(*Sprite.Value())) {
            return batch.Picture(*picture, rect.Centre(), rect.Size, Color, Greyness);
        }
    }
    const BoxStyle style = StyleOf(*this, rect.Size);
    if (Dashes <= 0) return batch.Box(rect.Centre(), rect.Size, style);
    constexpr float Share = 0.6f, Most = 500;
    const float pitch = rect.Size.x / std::min(Dashes, Most);
    for (float from = 0; from < rect.Size.x - pitch * 0.01f; from += pitch) {
        const float length = std::min(pitch * Share, rect.Size.x - from);
        batch.Box({rect.Min.x + from + length / 2, rect.Centre().y}, {length, rect.Size.y}, style);
    }
}

}  // namespace engine
