#pragma once
#include "engine/base/Color.h"
#include "engine/effects/EffectRenderer.h"

namespace engine {

/// A mark on a surface. Its object's forward points out of the surface; as a child of the object hit it moves with it.
class DecalRenderer : public EffectRenderer {
public:
    Vector2 Size{0.12f};  // m
    Color Tone;
    float FadeAfter = 0;  // s after being switched on; 0: never
    float FadeSeconds = 1;

    void Draw(EffectBatch& batch) const override;

protected:
    void OnEnabled() override;
    Bounds MeasureBounds() const override;

private:
    float _born = 0;

    DESCRIBED(DecalRenderer)
};

}  // namespace engine
