/*
 * Keeps the list of enabled effects, steps them from a frame hook and turns what they draw into
 * four-cornered pieces. Effects enter the list when enabled and are blanked out of it when
 * disabled. A draw pass reads the list and hands each visible effect an EffectBatch, whose methods
 * append pieces with a depth for sorting and packed corners.
 */
#include "engine/effects/EffectRenderer.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/loop/FrameLoop.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(EffectPaint, Look, Shine)

namespace {

// Allocated and never freed, so effects that are disabled while the program ends still find it.
std::vector<EffectRenderer*>& List() {
    static auto& effects = *new std::vector<EffectRenderer*>;  // removed ones are nullptr until the next step
    return effects;
}
const FrameHook s_step{FramePhase::BeforeLayout, &EffectRenderer::StepAll};

// Shine is clamped before the cast, because a float that doesn't fit a byte has no defined
// conversion; 0.5 becomes 127.
EffectBatch::Corner MakeCorner(const EffectPaint& paint, Vector3 place, float x, float y, std::uint32_t tone,
                               std::uint8_t seed) {
    return {{place.x, place.y, place.z},
            {x, y},
            tone,
            static_cast<std::uint8_t>(paint.Look),
            static_cast<std::uint8_t>(std::clamp(paint.Shine, 0.0f, 1.0f) * 255),
            seed,
            0};
}

}  // namespace

void EffectBatch::Add(const EffectPaint& paint, Vector3 middle, Vector3 right, Vector3 up, Color tone,
                      std::uint8_t seed) {
    const std::uint32_t packed = PackColor(tone);
    Piece piece{glm::dot(middle - Eye, Forward),
                {MakeCorner(paint, middle - right - up, -1, -1, packed, seed),
                 MakeCorner(paint, middle + right - up, 1, -1, packed, seed),
                 MakeCorner(paint, middle + right + up, 1, 1, packed, seed),
                 MakeCorner(paint, middle - right + up, -1, 1, packed, seed)}};
    // Upright haze would show a hard line where it meets the ground.
    const bool isHaze =
        paint.Look == EffectLook::Soft || paint.Look == EffectLook::Smoke || paint.Look == EffectLook::Flame;
    // How far the piece reaches up and down from its middle. With right (0.5, 0, 0) and up (0,
    // 0.5, 0) it is 0.5, above the limit of 0.15, and Fade becomes 13; a piece lying flat has 0
    // and keeps Fade 0.
    const float height = std::abs(right.y) + std::abs(up.y);
    if (isHaze && height > 0.3f * glm::length(up)) {
        for (Corner& corner : piece.Corners) corner.Fade = static_cast<std::uint8_t>(std::min(height * 24 + 1, 60.0f));
    }
    Pieces.push_back(piece);
}

// The lower corners take to.y and the upper ones from.y, as from is the end of the picture that is
// shown at the top left.
void EffectBatch::AddPicture(Vector3 middle, Vector3 right, Vector3 up, Color tone, Vector2 from, Vector2 to) {
    const std::uint32_t packed = PackColor(tone);
    const EffectPaint paint{EffectLook::Picture, 0};
    Pieces.push_back({glm::dot(middle - Eye, Forward),
                      {MakeCorner(paint, middle - right - up, from.x, to.y, packed, 0),
                       MakeCorner(paint, middle + right - up, to.x, to.y, packed, 0),
                       MakeCorner(paint, middle + right + up, to.x, from.y, packed, 0),
                       MakeCorner(paint, middle - right + up, from.x, from.y, packed, 0)}});
}

void EffectBatch::AddBand(const EffectPaint& paint, const Vector3 (&from)[2], const Vector3 (&to)[2], Color fromTone,
                          Color toTone, float fromAlong, float toAlong) {
    const std::uint32_t start = PackColor(fromTone), end = PackColor(toTone);
    const Vector3 middle = (from[0] + from[1] + to[0] + to[1]) * 0.25f;
    // Along runs from 0 to 1, the pattern from -1 to 1: 0.25 becomes -0.5.
    const float a = fromAlong * 2 - 1, b = toAlong * 2 - 1;
    Pieces.push_back({glm::dot(middle - Eye, Forward),
                      {MakeCorner(paint, from[0], a, -1, start, 0), MakeCorner(paint, to[0], b, -1, end, 0),
                       MakeCorner(paint, to[1], b, 1, end, 0), MakeCorner(paint, from[1], a, 1, start, 0)}});
}

void EffectRenderer::OnEnabled() {
    Renderer::OnEnabled();
    List().push_back(this);
}
void EffectRenderer::OnDisabled() {
    // Blanked, not erased: StepAll may be in the middle of the list, and erasing would shift an
    // effect into a place already passed.
    std::replace(List().begin(), List().end(), this, static_cast<EffectRenderer*>(nullptr));
    Renderer::OnDisabled();
}

std::span<EffectRenderer* const> EffectRenderer::All() { return List(); }

void EffectRenderer::StepAll() {
    auto& list = List();
    std::erase(list, nullptr);
    // By index, with the size read anew: a Step that enables another effect appends to the vector
    // and may move its storage. The new effect is then stepped in the same pass.
    for (std::size_t i = 0; i < list.size(); ++i) {
        if (list[i] != nullptr && !list[i]->Object().IsDoomed()) list[i]->Step();
    }
}

}  // namespace engine
