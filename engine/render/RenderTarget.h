#pragma once

namespace engine {

/// Something to draw into: a texture, or with several samples a buffer that is resolved when copied.
struct RenderTarget {
    unsigned Buffer = 0, Color = 0, Depth = 0;
    int Width = 0, Height = 0, Samples = 0;

    /// Rebuilt only if something is different.
    void Resize(int width, int height, int samples, unsigned format, bool hasDepth);
    void Free();
};

/// A square texture of depths, to draw into and to read with comparison.
struct ShadowMap {
    unsigned Buffer = 0, Texture = 0;
    int Size = 0;

    void Resize(int size);
};

}  // namespace engine
