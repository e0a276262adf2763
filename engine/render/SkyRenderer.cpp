/*
 * Remembers the sky renderer that was enabled last and reads the sky's tint from its first
 * material.
 */
#include "engine/render/SkyRenderer.h"

#include "engine/base/Ref.h"

namespace engine {

DESCRIBE(SkyRenderer, Materials)

namespace {
Ref<SkyRenderer>& Current() {
    static auto& sky = *new Ref<SkyRenderer>;
    return sky;
}
}  // namespace

void SkyRenderer::OnEnabled() {
    Renderer::OnEnabled();
    Current() = this;
}
void SkyRenderer::OnDisabled() {
    Renderer::OnDisabled();
    // Another sky may have been enabled in the meantime, and has to stay the current one.
    if (Current() == this) Current() = nullptr;
}

Color SkyRenderer::Tint() {
    const Material* look = Current() ? Current()->MaterialAt(0) : nullptr;
    const Color* tint = look == nullptr ? nullptr : look->Colors.Find("_ColorTint");
    return tint == nullptr ? Color{} : *tint;
}

}  // namespace engine
