#include "engine/effects/Ribbon.h"

#include <glm/geometric.hpp>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Gradient.h"
#include "engine/effects/EffectRenderer.h"

namespace engine {

void Ribbon::Draw(EffectBatch& batch, const EffectPaint& paint) const {
    if (Points.size() < 2) return;
    float length = 0;
    for (std::size_t i = 1; i < Points.size(); ++i) length += glm::distance(Points[i - 1], Points[i]);
    if (length <= 0) return;

    float way = 0, lastAlong = 0;
    Vector3 last[2]{}, side{0};
    Color lastTone;
    for (std::size_t i = 0; i < Points.size(); ++i) {
        if (i > 0) way += glm::distance(Points[i - 1], Points[i]);
        const Vector3 ahead = Points[std::min(i + 1, Points.size() - 1)] - Points[i > 0 ? i - 1 : 0];
        const Vector3 across = glm::cross(IsFlat ? Vector3{0, 1, 0} : Points[i] - batch.Eye, ahead);
        // Where the line doubles back, the band keeps its side.
        if (glm::length(across) > 1e-6f) {
            const Vector3 next = glm::normalize(across);
            side = i > 0 && glm::dot(next, side) < -0.5f ? -next : next;
        }
        const float along = way / length;
        const bool hasCurve = WidthOverLength != nullptr && !WidthOverLength->Items.empty();
        const float half = Width / 2 * (hasCurve ? WidthOverLength->Evaluate(along) : 1);
        const Vector3 now[2] = {Points[i] - side * half, Points[i] + side * half};
        const Color tone = ColorOverLength != nullptr ? ColorOverLength->Evaluate(along) : Color{};
        if (i > 0) batch.AddBand(paint, last, now, lastTone, tone, lastAlong, along);
        last[0] = now[0];
        last[1] = now[1];
        lastTone = tone;
        lastAlong = along;
    }
}

}  // namespace engine
