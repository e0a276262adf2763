#include "game/world/tornado/CarTornadoVFX.h"

#include "engine/base/Math.h"
#include "engine/effects/ParticleSystem.h"

namespace game {

DESCRIBE(CarTornadoVFXSettings, ParticleSystem, MinEmission, MaxEmission)
DESCRIBE(CarTornadoVFX, minDistance, maxDistance, _settings)

void CarTornadoVFX::OnEnabled() {
    for (const CarTornadoVFXSettings& wind : _settings) wind.ParticleSystem->Play();
}

void CarTornadoVFX::SetDistance(float distance) {
    const float intensity = 1 - (maxDistance > 0 ? Clamp01((distance + minDistance) / maxDistance) : 1);
    for (const CarTornadoVFXSettings& wind : _settings) {
        wind.ParticleSystem->EmissionRate = Lerp(wind.MinEmission, wind.MaxEmission, intensity);
    }
}

}  // namespace game
