#include "game/performance/PerformanceTrackerUtility.h"

#include <cmath>

namespace game {

void PerformanceTrackerUtility::AddTo(const std::optional<PerformanceTrackingData>& data, EventData& args) {
    auto percent = [](float share) { return static_cast<int>(std::nearbyint(share * 100)); };
    PerformanceTrackingData is = data.value_or(PerformanceTrackingData());
    args["AverageFPS"] = is.AverageFps;
    args["SlowFrameRatio"] = percent(is.SlowFrameRatio);
    args["SlowFrameRatio2"] = percent(is.SlowFrameRatio2);
    args["InBattleFps"] = is.InBattleFps;
    args["InBattleSfr"] = percent(is.InBattleSfr);
    args["FreePlayFps"] = is.FreePlayFps;
    args["FreePlaySfr"] = percent(is.FreePlaySfr);
    args["CinematicFps"] = is.CinematicFps;
    args["CinematicSfr"] = percent(is.CinematicSfr);
    args["InBattlePercent"] = is.InBattlePercent;
    args["FreePlayPercent"] = is.FreePlayPercent;
    args["CinematicPercent"] = is.CinematicPercent;
}

}  // namespace game
