#include "game/world/sky/DayNightCycleUtility.h"

#include "engine/base/Format.h"
#include "engine/base/Math.h"

namespace game {

constexpr double SecondsOfDay = 24 * 60 * 60;

TimeSpan DayNightCycleUtility::GetTime(float normalizedTime) {
    return TimeSpan::FromSeconds(Clamp01(normalizedTime) * SecondsOfDay);
}
float DayNightCycleUtility::GetNormalizedTime(TimeSpan time) {
    return static_cast<float>(time.TotalSeconds() / SecondsOfDay);
}
std::string DayNightCycleUtility::ToString(float normalizedTime) {
    const int minutes = FloorToInt(GetTime(normalizedTime).TotalSeconds() / 60 + 1e-6);
    return Format("{0:D2}:{1:D2}", minutes / 60 % 24, minutes % 60);
}

}  // namespace game
