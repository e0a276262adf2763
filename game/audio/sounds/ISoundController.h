#pragma once
#include <string>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

struct SoundSettings;

/// Whatever can be heard under a key.
class ISoundController {
public:
    virtual ~ISoundController() = default;
    virtual const std::string& SoundKey() const = 0;
    virtual void InitializeSettings(const SoundSettings& settings) = 0;
    virtual void Play(Vector3 position) = 0;
    virtual void Stop() = 0;
};

/// One that stands in the scene.
class AbstractSoundController : public Component, public ISoundController {
    DESCRIBED(AbstractSoundController)
};

/// Silence, in place of a sound that isn't there.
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
