#pragma once
#include <optional>

#include "game/common/statistics/EventData.h"
#include "game/performance/IPerformanceTrackingMonitor.h"

namespace game {
using namespace engine;

struct PerformanceTrackerUtility {
    /// Twelve figures; zeros without data.
    static void AddTo(const std::optional<PerformanceTrackingData>& data, EventData& args);
};

}  // namespace game
