#include "engine/audio/AudioMixer.h"

#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"

namespace engine {
namespace {

constexpr float Off = -80;
int s_run = 0;  // changed volumes last for one run
const ResetHook s_reset{[] { ++s_run; }};

}  // namespace

DESCRIBE(AudioMixerGroup, Name, Parent, Volume, Parameter)
DESCRIBE(AudioMixer, Groups)

AudioMixer& AudioMixer::Main() {
    static AudioMixer* main = [] {
        auto* authored = Assets::TryLoad<AudioMixer>("Mixer");
        return authored != nullptr ? authored : new AudioMixer;
    }();
    return *main;
}

float AudioMixer::VolumeOf(const AudioMixerGroup& group) const {
    if (_run != s_run) _changed.clear();
    _run = s_run;
    auto changed = _changed.find(group.Parameter);
    return changed != _changed.end() ? changed->second : group.Volume;
}

bool AudioMixer::GetVolume(std::string_view parameter, float& decibels) const {
    for (const AudioMixerGroup& group : Groups) {
        if (group.Parameter != parameter || parameter.empty()) continue;
        decibels = VolumeOf(group);
        return true;
    }
    return false;
}

bool AudioMixer::SetVolume(std::string_view parameter, float decibels) {
    float before = 0;
    if (!GetVolume(parameter, before)) return false;
    _changed.insert_or_assign(std::string(parameter), decibels);
    return true;
}

float AudioMixer::GainOf(std::string_view name) const {
    float decibels = 0;
    for (std::size_t depth = 0; depth < Groups.size() && !name.empty(); ++depth) {
        const AudioMixerGroup* found = nullptr;
        for (const AudioMixerGroup& group : Groups) {
            if (group.Name == name) found = &group;
        }
        if (found == nullptr) break;
        float volume = VolumeOf(*found);
        if (volume <= Off) return 0;
        decibels += volume;
        name = found->Parent;
    }
    return std::pow(10.0f, decibels / 20);
}

}  // namespace engine
