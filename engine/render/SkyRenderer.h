#pragma once
#include "engine/render/Renderer.h"

namespace engine {

/// Stands for the sky where the game wants to change it: the colour "_ColorTint" of its material tints the sky.
class SkyRenderer : public Renderer {
public:
    static Color Tint();  // of the one that is on; white without one

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    Bounds MeasureBounds() const override { return {Vector3{-1e6f}, Vector3{1e6f}}; }

private:
    DESCRIBED(SkyRenderer)
};

}  // namespace engine
