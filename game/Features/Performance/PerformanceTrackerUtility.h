#pragma once
#include <optional>

#include "game/Analytic/EventData.h"
#include "game/Features/Performance/IPerformanceTrackingMonitor.h"

namespace game {
using namespace engine;

struct PerformanceTrackerUtility {
    /// Twelve figures; zeros without data.
    static void AddTo(const std::optional<PerformanceTrackingData>& data, EventData& args);
};

}  // namespace game
