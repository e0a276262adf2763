#pragma once
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct TechFunnelLoggerConfig {
    std::int64_t logToAdjustEndDateTicksUtc = 0;  // in units of 100 ns since the start of year 1
    DateTime LogToAdjustEndDateUtc() const { return {logToAdjustEndDateTicksUtc}; }

    DESCRIBED(TechFunnelLoggerConfig)
};

/// Logs milestones of the start with their time and the free memory. Until the configured end date, they also go to the
/// attribution service. When switched off, a call costs nothing. Every room uses this, so the header is below all of
/// them; its source is in services/statistics/.
struct TechFunnelLogger {
    static void SetEnabled(bool isEnabled);
    static void WriteEvent(std::string_view eventName);
    static void WriteEventOnes(std::string_view eventName);  // the first time only
};

}  // namespace game
