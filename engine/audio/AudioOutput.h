#pragma once
#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class SoundFile;

/// One sound as it should be heard in this frame.
struct Voice {
    int Number = 0;  // the same for as long as it plays
    const SoundFile* File = nullptr;
    double Time = 0;  // s, in the recording
    bool Loops = false;
    float Gain = 1;
    float Pitch = 1;
    Vector3 Direction{0};  // from the listener; 0: from everywhere
    float Radius = 0;      // of the sound's origin, relative to the direction's length
};

struct AudioConfiguration {
    int Rate = 0;     // frames per second; 0: the device's preferred rate
    int Voices = 40;  // that play at once; the loudest ones
};

/// The loudspeakers. Only a game with a window has them.
struct AudioOutput {
    static AudioConfiguration Configuration();
    /// Reopens the device. All sources stop; the caller has to restart those marked to play at once.
    static bool Apply(const AudioConfiguration& configuration);
    /// From now on all sound goes to a file instead of the loudspeakers, until the game closes them.
    static void Record(const std::string& file);
    static void Show(std::vector<Voice>& voices);
    static void Close();
};

}  // namespace engine
