#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "game/vehicles/damage/DamageableObject.h"
#include "game/vehicles/looks/VehicleSFX.h"

namespace engine {
class Material;
class ParticleSystem;
class Renderer;
}  // namespace engine

namespace game {

/// A window, or the glass of a lamp.
class GlassDO : public DamageableObject {
public:
    const Material* BrokenGlassMaterial = nullptr;  // nullptr: it disappears when it breaks
    Ref<ParticleSystem> ShardsParticles;
    int GlassMaterialIndex = 0;  // of its renderer's materials
    GlassShardsType SoundShardsType = GlassShardsType::None;

    void InitDamageObject() override;
    void DoDeath() override;
    void RestoreObject() override;

protected:
    void SetGlass(const Material* material);
    const Material* DefaultGlassMaterial() const { return _defaultGlassMaterial; }
    Ref<engine::Renderer> Renderer;  // may be missing

private:
    const Material* _defaultGlassMaterial = nullptr;
    Ref<VehicleSFX> _vehicleSFX;

    DESCRIBED(GlassDO)
};

}  // namespace game
