#pragma once
#include <optional>

#include "game/performance/IPerformanceTrackingMonitor.h"
#include "game/services/statistics/EventData.h"

namespace game {
using namespace engine;

struct PerformanceTrackerUtility {
    /// Twelve figures; zeros without data.
    static void AddTo(const std::optional<PerformanceTrackingData>& data, EventData& args);
};

}  // namespace game
