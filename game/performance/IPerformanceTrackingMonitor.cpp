/*
 * Turns one measurement into a line of text, with frame rates as they are and slow frame shares as
 * percentages.
 */
#include "game/performance/IPerformanceTrackingMonitor.h"

#include <cmath>

#include "engine/base/Format.h"

namespace game {

std::string PerformanceTrackingData::ToString() const {
    // Rounds to the nearest whole percent: 0.256 becomes 26. Exact halves go to the even number by
    // default, so 0.125 becomes 12.
    auto percent = [](float share) { return static_cast<int>(std::nearbyint(share * 100)); };
    return Format(
        "AvgFPS = {0} SFR = {1} SFR2 = {2} InBattleFps = {3} InBattleSfr = {4} FreePlayFps = {5} FreePlaySfr = {6} "
        "CinematicFps = {7} CinematicSfr = {8}",
        AverageFps, percent(SlowFrameRatio), percent(SlowFrameRatio2), InBattleFps, percent(InBattleSfr), FreePlayFps,
        percent(FreePlaySfr), CinematicFps, percent(CinematicSfr));
}

}  // namespace game
