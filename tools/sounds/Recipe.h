#pragma once
#include <string>
#include <vector>

#include "tools/sounds/Signal.h"

namespace sounds {

/// A finished sound. Those of one folder are equally loud.
struct Sound {
    std::string Folder, Name;
    Samples Left, Right;  // no right one: a single channel
    bool Loops = false;
    float Loudness = -16;  // dB
};

// One function for each kind, in a source of its own.
std::vector<Sound> MakeSteps();
std::vector<Sound> MakeBlows();
std::vector<Sound> MakeShots();
std::vector<Sound> MakeVehicles();
std::vector<Sound> MakeWorld();
std::vector<Sound> MakeVoices();
std::vector<Sound> MakeInterface();
std::vector<Sound> MakeMusic();

}  // namespace sounds
