#pragma once
#include <vector>

#include "game/audio/sounds/ISoundController.h"

namespace engine {
class AudioSource;
}

namespace game {

/// One kind of sound, and the sources that play it.
class SoundController : public AbstractSoundController {
public:
    static constexpr int MaxSourcesCount = 8;
    const std::string& SoundKey() const override;
    void InitializeSettings(const SoundSettings& settings) override { _settings = &settings; }
    void Play(Vector3 position) override;
    void Stop() override;

protected:
    void OnCreated() override;

private:
    AudioSource* FindFreeSource();  // nullptr: don't play it

    const SoundSettings* _settings = nullptr;
    std::vector<AudioSource*> audioSources;
    DESCRIBED(SoundController)
};

}  // namespace game
