#pragma once
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct SoundSettings {
    std::string Key;
    bool BlockDuplicates = false;  // if all its sources are busy, it isn't played
    float Volume = 1;              // 0 to 1
    Vector2 PitchRange{1};         // chosen at random for each play
    std::string AudioMixerGroup;   // the mixer channel that it plays on
    bool Is3D = false;
    float DopplerLevel = 0;        // this and the next only apply to sounds in space
    float Spread = 0;              // degrees
    float MinDistance = 0;         // m
    float MaxDistance = 0;         // m
    std::vector<AudioClip> Clips;  // a random one for each play

    DESCRIBED(SoundSettings)
};
struct SoundsDatabase {
    std::vector<SoundSettings> Sounds;

    DESCRIBED(SoundsDatabase)
};

}  // namespace game
