#pragma once
#include "engine/render/Renderer.h"

namespace engine {

/// Clouds over the whole sky, which hide the sun and bring wind. Its material's "_Dissolve_Progress" says how much of
/// them has dissolved.
class CloudRenderer : public Renderer {
public:
    float Amount = 1;  // 0..1, before any has dissolved
    float Glow = 0;    // 0..1, of lightning in them

    static float Cover();      // 0..1, of the thickest
    static float Lightning();  // 0..1, of the brightest

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    Bounds MeasureBounds() const override { return {Vector3{-1e6f}, Vector3{1e6f}}; }

private:
    DESCRIBED(CloudRenderer)
};

}  // namespace engine
