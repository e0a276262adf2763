// Components that make sounds on their own.
#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Contact.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/pools/AbstractPoolableElement.h"

namespace game {
namespace {

/// Plays one of its clips now and then, never the same one twice in a row.
class SoundsRandomContainer : public Component {
protected:
    void OnCreated() override { _audioSource = Object().Get<AudioSource>(); }
    void OnStart() override {
        if (isLooping) {
            StartRoutine(PlayForever());
        } else {
            PlayRandomSound();
        }
    }

private:
    void PlayRandomSound() {
        if (RandomClips.empty() || _audioSource == nullptr) return;
        const int count = static_cast<int>(RandomClips.size());
        int next = _lastIndex;
        while (count > 1 && next == _lastIndex) next = Random::Range(0, count);
        _lastIndex = next;
        _audioSource->Volume = Random::Range(minVolume, maxVolume);
        _audioSource->Pitch = Random::Range(minPitch, maxPitch);
        _audioSource->Clip = RandomClips[static_cast<std::size_t>(next)];
        _audioSource->PlayDelayed(std::max(0.0f, Random::Range(PreDelay - minPreDelay, PreDelay + maxPreDelay)));
    }
    Routine PlayForever() {
        for (;;) {
            PlayRandomSound();
            co_await RealSeconds{std::max(0.0f, Random::Range(RandomTime - minRandomTime, RandomTime + maxRandomTime))};
        }
    }

    bool isLooping = false;
    std::vector<AudioClip> RandomClips;
    float RandomTime = 1, minRandomTime = 0, maxRandomTime = 0;  // s, and how far it may go below and above
    float minVolume = 1, maxVolume = 1;
    float minPitch = 1, maxPitch = 1;
    float PreDelay = 0, minPreDelay = 0, maxPreDelay = 0;  // s, likewise
    AudioSource* _audioSource = nullptr;
    int _lastIndex = 0;
    DESCRIBED(SoundsRandomContainer)
};
DESCRIBE(SoundsRandomContainer, isLooping, RandomClips, RandomTime, minRandomTime, maxRandomTime, minVolume, maxVolume,
         minPitch, maxPitch, PreDelay, minPreDelay, maxPreDelay)

/// Plays the sounds requested by an animation's events, whose text is the sound's key.
class PlaySFXFromAnimation : public Component {
protected:
    void OnAnimationEvent(std::string_view name, std::string_view text) override {
        if (name == "Play") GlobalAudioPlayer::PlaySFXAtPosition(std::string(text), GetTransform().Position());
    }

private:
    DESCRIBED(PlaySFXFromAnimation)
};
DESCRIBE(PlaySFXFromAnimation)

class PlaySFXOnStart : public Component {
protected:
    void OnStart() override { GlobalAudioPlayer::PlaySFXAtPosition(sfx, GetTransform().Position()); }

private:
    std::string sfx;
    DESCRIBED(PlaySFXOnStart)
};
DESCRIBE(PlaySFXOnStart, sfx)

/// Plays a sound each time its object appears: when it is taken from a pool, but not when it is put back.
class PlaySFXOnEnabled : public Component {
protected:
    void OnEnabled() override {
        const auto* element = Object().Get<AbstractPoolableElement>();
        if (element != nullptr && !element->IsActivated()) return;
        GlobalAudioPlayer::PlaySFXAtPosition(sfx, GetTransform().Position());
    }

private:
    std::string sfx;
    DESCRIBED(PlaySFXOnEnabled)
};
DESCRIBE(PlaySFXOnEnabled, sfx)

/// Plays a sound when its body hits something: the harder, the louder.
class PlaySFXOnImpact : public Component {
protected:
    void OnStart() override { audioSource->Pitch *= Random::In(pitch); }
    void OnContactStarted(const Contact& contact) override {
        const float range = collisionRelativeVelocity.y - collisionRelativeVelocity.x;
        if (range == 0) return;
        const float share = (Length(contact.RelativeVelocity) - collisionRelativeVelocity.x) / range;
        if (share > 0) audioSource->PlayOneShot(audioSource->Clip, std::min(share, 1.0f));
    }

private:
    AudioSource* audioSource = nullptr;
    Vector2 collisionRelativeVelocity{1, 10};  // m/s at which it begins, and is loudest
    Vector2 pitch{1};                          // drawn once
    DESCRIBED(PlaySFXOnImpact)
};
DESCRIBE(PlaySFXOnImpact, audioSource, collisionRelativeVelocity, pitch)

}  // namespace
}  // namespace game
