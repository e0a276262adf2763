#pragma once

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class IAudioConfigProvider {
public:
    virtual ~IAudioConfigProvider() = default;
    virtual const SceneObject& MusicManagerTemplate() const = 0;
    virtual const SceneObject& SoundManagerTemplate() const = 0;
};

}  // namespace game
