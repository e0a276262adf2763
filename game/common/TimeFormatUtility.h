#pragma once
#include <string>
#include <string_view>

#include "engine/base/Format.h"

namespace game {
using namespace engine;

struct TimeFormatUtility {
    /// {0}, {1}, {2}: hours, minutes and seconds; whole days are dropped.
    static std::string TimeHMSFromSeconds(int totalSeconds, std::string_view format) {
        return Format(format, totalSeconds / 3600 % 24, totalSeconds / 60 % 60, totalSeconds % 60);
    }
    /// {0}, {1}: minutes and seconds; whole hours are dropped.
    static std::string TimeMSFromSeconds(int totalSeconds, std::string_view format) {
        return Format(format, totalSeconds / 60 % 60, totalSeconds % 60);
    }
};

}  // namespace game
