#pragma once
#include <string>

#include "engine/services/Attribution.h"

namespace game {
using namespace engine;

struct AdjustEventsConfig;

/// Sends events to the attribution service. Anything sent before it has started is lost.
struct AdjustAnalytics {
    static void Initialize(const AdjustEventsConfig* adjustEventsConfig);
    static bool IsInitialized();
    static void TrackProductEvent(const Attribution::Parameters& args);
    static void TrackEvent(const std::string& eventToken, const Attribution::Parameters& args = {});
    static void TrackDebugTechFunnelEvent(const Attribution::Parameters&) {}  // the service doesn't want these
    /// Crash reports carry the same id, so that both can be found for a device.
    static void SetBugsnagUserId(const std::string& userId);
};

}  // namespace game
