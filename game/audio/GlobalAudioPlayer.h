#pragma once
#include <string>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct SoundKey;

/// Plays sounds for code without a sounds manager at hand. Silent if the scenes have no manager.
struct GlobalAudioPlayer {
    static void PlaySFX(const std::string& key);
    static void PlaySFX(const SoundKey& key);
    static void PlaySFXAtPosition(const std::string& key, Vector3 position);
    static void PlaySFXAtPosition(const SoundKey& key, Vector3 position);
    static void StopSFX(const std::string& key);
};

}  // namespace game
