#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"

namespace engine {

/// A channel through which sources go out.
struct AudioMixerGroup {
    std::string Name;
    std::string Parent;     // through which it goes on; empty: to the speakers
    float Volume = 0;       // dB; -80 is off
    std::string Parameter;  // the name under which the game may change the volume; empty: it may not
    DESCRIBED(AudioMixerGroup)
};

/// An asset; the game's one is called "Mixer".
class AudioMixer {
public:
    std::vector<AudioMixerGroup> Groups;

    static AudioMixer& Main();
    /// Volumes by their parameters' names, dB. False when there is none of that name.
    bool GetVolume(std::string_view parameter, float& decibels) const;
    bool SetVolume(std::string_view parameter, float decibels);

    float GainOf(std::string_view group) const;  // with all that it goes through; 1 for an unknown one

private:
    float VolumeOf(const AudioMixerGroup& group) const;
    mutable std::map<std::string, float, std::less<>> _changed;  // by parameter
    mutable int _run = 0;                                        // in which they were
    DESCRIBED(AudioMixer)
};

}  // namespace engine
