#pragma once
#include <string>

#include "engine/services/Attribution.h"

namespace game {
using namespace engine;

struct AdjustEventsConfig;

/// The game's way to the attribution service. What is sent before it has started is lost.
struct AdjustAnalytics {
    static void Initialize(const AdjustEventsConfig* adjustEventsConfig);
    static bool IsInitialized();
    static void TrackProductEvent(const Attribution::Parameters& args);
    static void TrackEvent(const std::string& eventToken, const Attribution::Parameters& args = {});
    static void TrackDebugTechFunnelEvent(const Attribution::Parameters&) {}  // the service wants none of them
    /// Crash reports carry the same id, so that both can be found for one device.
    static void SetBugsnagUserId(const std::string& userId);
};

}  // namespace game
