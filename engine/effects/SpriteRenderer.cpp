#include "engine/effects/SpriteRenderer.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Transform.h"
#include "engine/text/Font.h"

namespace engine {

DESCRIBE(SpriteRenderer, Sprite, Tone, FacesCamera)

Bounds SpriteRenderer::MeasureBounds() const {
    const Vector3 place = GetTransform().Position(), scale = GetTransform().WorldScale();
    const Vector3 reach{std::max(std::abs(scale.x), std::abs(scale.y)) * 0.75f};
    return {place - reach, place + reach};
}

void SpriteRenderer::Draw(EffectBatch& batch) const {
    const SpriteDrawing* drawing = DrawingOf(Sprite);
    if (drawing == nullptr) return;
    constexpr int Pixels = 96;
    const GlyphAtlas::Place dots = DrawIcon(drawing->Path, Pixels).Place;
    if (dots.Width == 0) return;
    const Transform& at = GetTransform();
    const Vector3 scale = at.WorldScale() * 0.5f;
    // Its front faces the viewer, so the object's right is on the left.
    const Vector3 right = FacesCamera ? batch.Right : -at.Right(), up = FacesCamera ? batch.Up : at.Up();
    batch.AddPicture(
        at.Position(), right * scale.x, up * scale.y,
        {Tone.R * drawing->Tone.R, Tone.G * drawing->Tone.G, Tone.B * drawing->Tone.B, Tone.A * drawing->Tone.A},
        Vector2{dots.X, dots.Y} / static_cast<float>(GlyphAtlas::Size),
        Vector2{dots.X + dots.Width, dots.Y + dots.Height} / static_cast<float>(GlyphAtlas::Size));
}

}  // namespace engine
