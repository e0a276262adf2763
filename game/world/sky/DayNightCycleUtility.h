#pragma once
#include <string>

#include "engine/base/DateTime.h"

namespace game {
using namespace engine;

struct DayNightCycleUtility {
    static TimeSpan GetTime(float normalizedTime);
    static float GetNormalizedTime(TimeSpan time);
    static std::string ToString(float normalizedTime);  // "18:30"
};

}  // namespace game
