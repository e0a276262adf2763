#pragma once
#include "engine/base/Color.h"
#include "engine/effects/EffectRenderer.h"
#include "engine/ui/Sprite.h"

namespace engine {

/// A sprite in the world, one metre wide before its transform's scale: markers above people and things. It lies in the
/// object's own plane; its owner turns it to the camera, or FacesCamera does.
class SpriteRenderer : public EffectRenderer {
public:
    engine::Sprite Sprite;
    Color Tone;
    bool FacesCamera = false;

    void Draw(EffectBatch& batch) const override;

protected:
    Bounds MeasureBounds() const override;

private:
    DESCRIBED(SpriteRenderer)
};

}  // namespace engine
