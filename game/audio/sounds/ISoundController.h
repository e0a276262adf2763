#pragma once
#include <string>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

struct SoundSettings;

/// Anything that can be played under a key.
class ISoundController {
public:
    virtual ~ISoundController() = default;
    virtual const std::string& SoundKey() const = 0;
    virtual void InitializeSettings(const SoundSettings& settings) = 0;
    virtual void Play(Vector3 position) = 0;
    virtual void Stop() = 0;
};

/// A sound controller placed in a scene.
class AbstractSoundController : public Component, public ISoundController {
    DESCRIBED(AbstractSoundController)
};

/// Silence in place of a missing sound.
class EmptySound final : public ISoundController {
public:
    explicit EmptySound(std::string soundKey = {}) : _soundKey(std::move(soundKey)) {}
    const std::string& SoundKey() const override { return _soundKey; }
    void InitializeSettings(const SoundSettings&) override {}
    void Play(Vector3) override {}
    void Stop() override {}

private:
    std::string _soundKey;
};

}  // namespace game
