#pragma once
#include "engine/effects/ParticleSystem.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

namespace game {
using namespace engine;

enum class UIParticlesSortMode { None = 0, OldestInFront = 1, YoungestInFront = 2 };
DESCRIBE_ENUM(UIParticlesSortMode, None, OldestInFront, YoungestInFront)
enum class UIParticleSystemRenderMode { Billboard = 0, StretchedBillboard = 1 };
DESCRIBE_ENUM(UIParticleSystemRenderMode, Billboard, StretchedBillboard)

/// Shows its object's particles in a window; the system itself then no longer draws them.
class UIParticleSystem : public Graphic {
public:
    Sprite ParticleImage;  // missing: plain squares
    UIParticlesSortMode SortMode = UIParticlesSortMode::None;
    UIParticleSystemRenderMode RenderMode = UIParticleSystemRenderMode::Billboard;
    float SpeedScale = 0;   // how much speed lengthens stretched ones
    float LengthScale = 1;  // of stretched ones
    Vector3 Pivot{0};
    bool ScaleShapeByRectTransform = false;

    void Draw(UiBatch& batch) const override;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<ParticleSystem> _particleSystem;
    DESCRIBED(UIParticleSystem)
};

}  // namespace game
