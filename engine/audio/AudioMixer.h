#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"

namespace engine {

/// A channel that sources play through.
struct AudioMixerGroup {
    std::string Name;
    std::string Parent;     // the next group it goes through; empty: straight to the speakers
    float Volume = 0;       // dB; -80 is off
    std::string Parameter;  // the name under which the game can change the volume; empty: it can't
    DESCRIBED(AudioMixerGroup)
};

/// An asset; the game's one is called "Mixer".
class AudioMixer {
public:
    std::vector<AudioMixerGroup> Groups;

    static AudioMixer& Main();
    /// Volumes in dB, by the names of their parameters. False if there is no such parameter.
    bool GetVolume(std::string_view parameter, float& decibels) const;
    bool SetVolume(std::string_view parameter, float decibels);

    float GainOf(std::string_view group) const;  // including all groups it goes through; 1 for an unknown one

private:
    float VolumeOf(const AudioMixerGroup& group) const;
    mutable std::map<std::string, float, std::less<>> _changed;  // by parameter
    mutable int _run = 0;                                        // the run in which they were changed
    DESCRIBED(AudioMixer)
};

}  // namespace engine
