#pragma once
#include "engine/render/Renderer.h"

namespace engine {

/// Lets the game change the sky: the colour "_ColorTint" of its material tints it.
class SkyRenderer : public Renderer {
public:
    static Color Tint();  // the active one's; white without one

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    Bounds MeasureBounds() const override { return {Vector3{-1e6f}, Vector3{1e6f}}; }

private:
    DESCRIBED(SkyRenderer)
};

}  // namespace engine
