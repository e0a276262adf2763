/*
 * Draws a flat mark as one effect piece, spanned by its object's right and up directions. Enabling
 * notes the time, and each Draw works out the fade from it.
 */
#include "engine/effects/DecalRenderer.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(DecalRenderer, Paint, Size, Tone, FadeAfter, FadeSeconds)

void DecalRenderer::OnEnabled() {
    EffectRenderer::OnEnabled();
    // Switching the mark on again restarts its fade.
    _born = Clock::Time();
}

Bounds DecalRenderer::MeasureBounds() const {
    const Vector3 place = GetTransform().Position();
    // The full longer side covers the corners at any rotation: half a square's diagonal is only
    // 0.71 of its side.
    const Vector3 reach{std::max(Size.x, Size.y) *
                        std::max(GetTransform().WorldScale().x, GetTransform().WorldScale().y)};
    return {place - reach, place + reach};
}

void DecalRenderer::Draw(EffectBatch& batch) const {
    const Transform& at = GetTransform();
    // From behind, the surface hides it.
    if (glm::dot(at.Forward(), batch.Eye - at.Position()) <= 0) return;
    Color tone = Tone;
    if (FadeAfter > 0) {
        const float age = Clock::Time() - _born - FadeAfter;
        // With FadeAfter 5 and FadeSeconds 2, six seconds give age 1 and half the alpha. Until the
        // fade begins, age is negative and the clamp holds 1.
        tone.A *= std::clamp(1 - age / std::max(FadeSeconds, 1e-3f), 0.0f, 1.0f);
    }
    const Vector3 scale = at.WorldScale();
    // Lifted off the surface more at a distance, as the depth buffer gets coarser.
    const Vector3 lifted = at.Position() + at.Forward() * (0.004f + 0.0008f * glm::distance(batch.Eye, at.Position()));
    batch.Add(Paint, lifted, at.Right() * (Size.x * scale.x / 2), at.Up() * (Size.y * scale.y / 2), tone,
              static_cast<std::uint8_t>(InstanceId()));
}

}  // namespace engine
