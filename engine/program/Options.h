#pragma once
#include <optional>
#include <string>

#include "engine/base/DateTime.h"

namespace engine {

/// What the program was started with.
struct Options {
    bool Headless = false;       // no window; as fast as it can
    float FramesPerSecond = 60;  // when headless
    bool Help = false;
    std::optional<DateTime> Now;    // the calendar at start
    std::optional<double> Seconds;  // how long to play
    std::optional<unsigned> Seed;   // of all random sources
    std::string Data;               // folder; empty: the user's own
    std::string Script;             // file; empty: none

    /// An error names the option that is wrong.
    static Options Read(int count, const char* const* arguments);
    static const char* Describe();
};

}  // namespace engine
