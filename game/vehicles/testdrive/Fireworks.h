#pragma once
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {
using namespace engine;

/// Fires rockets one after the other, when someone arrives or when it is switched on.
class Fireworks : public Component {
public:
    struct ParticleAndSound {
        std::string soundName;
        Ref<ParticleSystem> particle;
        DESCRIBED(ParticleAndSound)
    };
    int layerForTrigger = 0;
    bool playOnEnable = false;
    float timeBetweenFires = 0.5f;  // s
    std::vector<ParticleAndSound> fireworksParticles;
    bool oneshot = true;

    void PlayFireworks();

protected:
    void OnEnabled() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;

private:
    Routine Fire();
    bool _alreadyFire = false;
    DESCRIBED(Fireworks)
};

}  // namespace game
