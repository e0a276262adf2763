#include "game/vehicles/damage/GlassDO.h"

#include "engine/effects/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {

DESCRIBE_DERIVED(GlassDO, DamageableObject, BrokenGlassMaterial, ShardsParticles, GlassMaterialIndex, SoundShardsType)

void GlassDO::InitDamageObject() {
    if (IsInited()) return;
    DamageableObject::InitDamageObject();
    if (ShardsParticles) ShardsParticles->Object().SetActive(false);
    Renderer = Object().Get<engine::Renderer>();
    if (auto* car = Object().GetInParents<CarController>(true)) {
        _vehicleSFX = car->Object().GetInChildren<VehicleSFX>(true);
    }
    if (Renderer) _defaultGlassMaterial = Renderer->MaterialAt(static_cast<std::size_t>(GlassMaterialIndex));
}

void GlassDO::SetGlass(const Material* material) {
    if (Renderer) Renderer->SetMaterial(static_cast<std::size_t>(GlassMaterialIndex), material);
}

void GlassDO::DoDeath() {
    if (BrokenGlassMaterial != nullptr) {
        SetGlass(BrokenGlassMaterial);
    } else if (Renderer) {
        Renderer->SetEnabled(false);
    }
    if (ShardsParticles) {
        ShardsParticles->Object().SetActive(true);
        ShardsParticles->Play();
    }
    if (_vehicleSFX) _vehicleSFX->PlayGlassShards(SoundShardsType, GetTransform().Position());
}

void GlassDO::RestoreObject() {
    DamageableObject::RestoreObject();
    if (BrokenGlassMaterial != nullptr) {
        SetGlass(_defaultGlassMaterial);
    } else if (Renderer) {
        Renderer->SetEnabled(true);
    }
    if (ShardsParticles) ShardsParticles->Object().SetActive(false);
}

}  // namespace game
