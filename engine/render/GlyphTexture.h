#pragma once

namespace engine {

/// Letters and icons as they stand in the GlyphAtlas, for a shader's sampler of that unit.
void BindGlyphTexture(unsigned unit);

}  // namespace engine
