#pragma once
#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class SoundFile;

/// One sound as it should be heard in this frame.
struct Voice {
    int Number = 0;  // the same for as long as it sounds
    const SoundFile* File = nullptr;
    double Time = 0;  // s, in the recording
    bool Loops = false;
    float Gain = 1;
    float Pitch = 1;
    Vector3 Direction{0};  // seen by the listener; 0: from everywhere
    float Radius = 0;      // of what sounds, where the direction's length is 1
};

struct AudioConfiguration {
    int Rate = 0;     // frames a second; 0: what the device likes best
    int Voices = 40;  // that sound at once; the loudest
};

/// The loudspeakers. Only a game with a window has them.
struct AudioOutput {
    static AudioConfiguration Configuration();
    /// Opens the device anew. All sources stop; those that play at once are started by whoever calls this.
    static bool Apply(const AudioConfiguration& configuration);
    /// From now on all goes into a file, in place of the loudspeakers, until the game closes them.
    static void Record(const std::string& file);
    static void Show(std::vector<Voice>& voices);
    static void Close();
};

}  // namespace engine
