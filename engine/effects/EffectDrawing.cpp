// Draws all effects that a camera sees in one call.
#include <GLES3/gl3.h>

#include <algorithm>
#include <numeric>

#include "engine/effects/EffectRenderer.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawing.h"
#include "engine/render/GlTools.h"
#include "engine/render/GlyphTexture.h"
#include "engine/render/Visibility.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// Gathers the pieces in view, sorts them and builds one mesh; returns 0 if there is nothing to
// draw, 1 after its single draw call.
int DrawEffects(const Camera& camera) {
    const Transform& at = camera.GetTransform();
    EffectBatch batch(at.Position(), at.Right(), at.Up(), at.Forward());
    const Camera::Matrix matrix = camera.ViewProjection();
    const Frustum frustum(matrix.data());
    for (const EffectRenderer* effect : EffectRenderer::All()) {
        // The list holds nullptr where an effect was disabled since the last StepAll.
        if (effect == nullptr || !effect->IsShown() || effect->Object().IsDoomed()) continue;
        // The shift binds before the &: layer 3 needs bit 3 of the mask, value 8.
        if ((camera.CullingMask >> effect->Object().Layer() & 1) == 0) continue;
        if (frustum.Test(effect->WorldBounds()) != 0) effect->Draw(batch);
    }
    if (batch.Pieces.empty()) return 0;

    std::vector<std::uint32_t> order(batch.Pieces.size());
    std::iota(order.begin(), order.end(), 0u);
    // Farthest first, as blending needs what lies behind to be drawn already. Being stable, the
    // sort keeps pieces at equal distance in the order they were added.
    std::stable_sort(order.begin(), order.end(),
                     [&](auto a, auto b) { return batch.Pieces[a].Distance > batch.Pieces[b].Distance; });
    // Static, to be cleared and refilled and not made anew for each camera.
    static Stream<EffectBatch::Corner> corners;
    static Stream<std::uint32_t> triangles;
    corners.Items.clear();
    triangles.Items.clear();
    for (std::uint32_t index : order) {
        const auto first = static_cast<std::uint32_t>(corners.Items.size());
        for (const auto& corner : batch.Pieces[index].Corners) corners.Items.push_back(corner);
        // Two triangles share the diagonal from corner 0 to 2; the second piece has first 4 and
        // gives 4, 5, 6, 4, 6, 7.
        for (std::uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) triangles.Items.push_back(first + i);
    }
    static const unsigned program = MakeProgram("effect.vert", "effect.frag");
    BindGlyphTexture(2);
    glUseProgram(program);
    // The source colour is added unscaled, and alpha only dims what is behind: a colour with alpha
    // 0 purely adds light.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (GLuint i = 4; i < 10; ++i) glDisableVertexAttribArray(i);
    using Corner = EffectBatch::Corner;
    corners.Upload(GL_ARRAY_BUFFER);
    Attribute(0, 3, sizeof(Corner), offsetof(Corner, Place), 0);
    Attribute(1, 2, sizeof(Corner), offsetof(Corner, Spot), 0);
    Attribute(2, 4, sizeof(Corner), offsetof(Corner, Tone), 0, true);
    // Four bytes from Look on, which takes the members behind it along in the same attribute.
    Attribute(3, 4, sizeof(Corner), offsetof(Corner, Look), 0, true);
    triangles.Upload(GL_ELEMENT_ARRAY_BUFFER);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(triangles.Items.size()), GL_UNSIGNED_INT, nullptr);
    return 1;
}

const WorldDrawingHook s_effects{&DrawEffects};

}  // namespace
}  // namespace engine
