#pragma once

namespace engine {

/// Binds the GlyphAtlas's letters and icons to this texture unit, for a shader's sampler.
void BindGlyphTexture(unsigned unit);

}  // namespace engine
