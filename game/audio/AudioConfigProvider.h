#pragma once
#include "engine/container/Implements.h"
#include "game/audio/IAudioConfigProvider.h"

namespace game {

class AudioConfigProvider final : public Implements<IAudioConfigProvider> {
public:
    AudioConfigProvider(const SceneObject& musicManager, const SceneObject& soundManager)
        : _musicManager(musicManager), _soundManager(soundManager) {}
    const SceneObject& MusicManagerTemplate() const override { return _musicManager; }
    const SceneObject& SoundManagerTemplate() const override { return _soundManager; }

private:
    const SceneObject& _musicManager;
    const SceneObject& _soundManager;
};

}  // namespace game
