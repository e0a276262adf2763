#pragma once
#include <optional>
#include <string>

#include "engine/base/DateTime.h"

namespace engine {

/// The program's command line options.
struct Options {
    bool Headless = false;       // no window; as fast as it can
    float FramesPerSecond = 60;  // when headless
    bool Help = false;
    std::optional<DateTime> Now;    // date and time at the start
    std::optional<double> Seconds;  // how long to play
    std::optional<unsigned> Seed;   // for all random numbers
    std::string Data;               // folder; empty: the user's own
    std::string Script;             // file; empty: none

    /// Errors name the wrong option.
    static Options Read(int count, const char* const* arguments);
    static const char* Describe();
};

}  // namespace engine
