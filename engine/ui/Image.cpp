#include "engine/ui/Image.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/UiBatch.h"
#include "engine/ui/UiTransform.h"

namespace engine {

DESCRIBE(Sprite, Path, Tone)
DESCRIBE_DERIVED(Image, Graphic, Sprite, Bottom, Radius, Border, Shadow, RingWidth, BorderColor, Fill, Amount,
                 KeepsAspect)

void Image::Draw(UiBatch& batch) const {
    engine::Rect rect = Rect().LocalRect();
    if (Sprite != nullptr) {
        Vector2 size = rect.Size;
        if (KeepsAspect) size = Vector2{std::min(size.x, size.y)};
        int pixels = std::clamp(static_cast<int>(std::lround(size.y * batch.PixelsPerUnit())), 4, 512);
        engine::Color color{Color.R * Sprite->Tone.R, Color.G * Sprite->Tone.G, Color.B * Sprite->Tone.B,
                            Color.A * Sprite->Tone.A};
        batch.DrawGlyph(DrawIcon(Sprite->Path, pixels), rect.Centre(), size, color);
        return;
    }
    BoxStyle style;
    style.Top = Color;
    style.Bottom = Bottom.A > 0 ? engine::Color{Bottom.R, Bottom.G, Bottom.B, Bottom.A * Color.A} : Color;
    style.Radius = Radius;
    style.Border = Border;
    style.BorderColor = {BorderColor.R, BorderColor.G, BorderColor.B, BorderColor.A * Color.A};
    style.Shadow = Shadow;
    style.RingWidth = RingWidth;
    float amount = std::clamp(Amount, 0.0f, 1.0f);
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
    batch.Box(rect.Centre(), rect.Size, style);
}

}  // namespace engine
