#pragma once
#include <string>
#include <vector>

#include "tools/sounds/Signal.h"

namespace sounds {

/// A finished sound. All sounds in a folder are equally loud.
struct Sound {
    std::string Folder, Name;
    Samples Left, Right;  // without a right one: mono
    bool Loops = false;
    float Loudness = -16;  // dB
};

// One function per kind of sound, each in its own source file.
std::vector<Sound> MakeSteps();
std::vector<Sound> MakeBlows();
std::vector<Sound> MakeShots();
std::vector<Sound> MakeVehicles();
std::vector<Sound> MakeWorld();
std::vector<Sound> MakeVoices();
std::vector<Sound> MakeInterface();
std::vector<Sound> MakeMusic();

}  // namespace sounds
