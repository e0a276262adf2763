#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

namespace game {
using namespace engine;

struct SoundSettings;

/// One kind of sound, and the sources that play it.
class SoundController : public Component {
public:
    static constexpr int MaxSourcesCount = 8;
    const std::string& SoundKey() const;
    void InitializeSettings(const SoundSettings& settings) { _settings = &settings; }
    void Play(Vector3 position);
    void Stop();

protected:
    void OnCreated() override;

private:
    AudioSource* FindFreeSource();  // nullptr: it is not to be played

    const SoundSettings* _settings = nullptr;
    std::vector<AudioSource*> audioSources;
    DESCRIBED(SoundController)
};

}  // namespace game
