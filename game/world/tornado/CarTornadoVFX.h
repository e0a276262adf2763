#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {
using namespace engine;

struct CarTornadoVFXSettings {
    Ref<engine::ParticleSystem> ParticleSystem;
    float MinEmission = 0;  // particles per second, at a distance
    float MaxEmission = 0;  // the same at the centre

    DESCRIBED(CarTornadoVFXSettings)
};

/// Wind around a car, stronger the nearer a tornado is.
class CarTornadoVFX : public Component {
public:
    void SetDistance(float distance);  // m

protected:
    void OnEnabled() override;

private:
    float minDistance = 0, maxDistance = 1;  // m
    std::vector<CarTornadoVFXSettings> _settings;

    DESCRIBED(CarTornadoVFX)
};

}  // namespace game
