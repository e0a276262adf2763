#include "game/vehicles/testdrive/Fireworks.h"

#include "engine/effects/ParticleSystem.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/audio/GlobalAudioPlayer.h"

namespace game {

void Fireworks::OnEnabled() {
    if (playOnEnable) PlayFireworks();
}

void Fireworks::OnTriggerEntered(Collider& /*own*/, Collider& other) {
    if (other.Object().Layer() == layerForTrigger && !(oneshot && _alreadyFire)) PlayFireworks();
}

void Fireworks::PlayFireworks() {
    StopRoutines();
    _alreadyFire = true;
    StartRoutine(Fire());
}

Routine Fireworks::Fire() {
    for (std::size_t i = 0; i < fireworksParticles.size(); ++i) {
        if (const ParticleAndSound& rocket = fireworksParticles[i]; rocket.particle) {
            rocket.particle->Play();
            GlobalAudioPlayer::PlaySFXAtPosition(rocket.soundName, rocket.particle->GetTransform().Position());
        }
        co_await Seconds{timeBetweenFires};
    }
}

DESCRIBE(Fireworks::ParticleAndSound, soundName, particle)
DESCRIBE(Fireworks, layerForTrigger, playOnEnable, timeBetweenFires, fireworksParticles, oneshot)

}  // namespace game
