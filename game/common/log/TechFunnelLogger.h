#pragma once
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct TechFunnelLoggerConfig {
    std::int64_t logToAdjustEndDateTicksUtc = 0;  // of 100 ns since the start of year 1
    DateTime LogToAdjustEndDateUtc() const { return {logToAdjustEndDateTicksUtc}; }

    DESCRIBED(TechFunnelLoggerConfig)
};

/// Milestones of start-up, with their time and the memory that is left, for the log and, until the end date of the
/// configuration, for the attribution service. Switched off: a call costs nothing. Each room reports, so this header is
/// below all of them; its source is in services/statistics/.
struct TechFunnelLogger {
    static void SetEnabled(bool isEnabled);
    static void WriteEvent(std::string_view eventName);
    static void WriteEventOnes(std::string_view eventName);  // the first time only
};

}  // namespace game
