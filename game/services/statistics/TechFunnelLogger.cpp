#include "game/common/log/TechFunnelLogger.h"

#include <cmath>
#include <deque>
#include <set>
#include <string>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "engine/program/Application.h"
#include "engine/scene/Assets.h"
#include "game/services/statistics/AdjustAnalytics.h"
#include "game/services/statistics/AndroidDevice.h"
#include "game/services/statistics/EventJson.h"
#include "game/services/statistics/PlaySessions.h"

namespace game {
namespace {

struct State {
    bool IsEnabled = false;
    std::deque<std::pair<std::string, std::string>> Events;  // name and data, for the attribution service
    std::set<std::string, std::less<>> FiredSingleEvents;
    DateTime LogToAdjustEndDateUtc;
};
State& All() {
    static auto& state = *new State;
    return state;
}

}  // namespace

DESCRIBE(TechFunnelLoggerConfig, logToAdjustEndDateTicksUtc)

void TechFunnelLogger::SetEnabled(bool isEnabled) {
    All() = {};
    All().IsEnabled = isEnabled;
    const auto* config = isEnabled ? Assets::TryLoad<TechFunnelLoggerConfig>("TechFunnelLoggerConfig") : nullptr;
    if (config == nullptr) return;
    All().LogToAdjustEndDateUtc = config->LogToAdjustEndDateUtc();
    Log::Info("[TechFunnelLogger]: LogToAdjustEndDateUtc " + All().LogToAdjustEndDateUtc.ToText());
}

void TechFunnelLogger::WriteEvent(std::string_view eventName) {
    State& state = All();
    if (!state.IsEnabled) return;
    const int time = static_cast<int>(std::nearbyint(Clock::RealTime() * 1000));  // ms
    const int memory = AndroidDevice::GetDeviceAvailableMemoryMb();
    const std::string key = "TF." + std::string(eventName);
    const bool isForAdjust = DateTime::UtcNow() < state.LogToAdjustEndDateUtc;
    if (isForAdjust) {
        state.Events.emplace_back(key, ToJson({{"IsOnline", Application::HasNetwork()},
                                               {"Session", PlaySessions::Count()},
                                               {"Timestamp", time},
                                               {"FreeRAM", memory}}));
    }
    Log::Info(Format("[TechFunnelLogger]: {0}=({1}, {2})", key, time, memory));
    if (!isForAdjust || !AdjustAnalytics::IsInitialized()) return;
    for (const auto& [name, data] : std::exchange(state.Events, {})) {
        AdjustAnalytics::TrackDebugTechFunnelEvent({{"EventName", name}, {"EventData", data}});
        Log::Info("[AdjustDebugTechFunnelEvent]: " + name +
                  ", data = " + ToJson({{"EventName", name}, {"EventData", data}}));
    }
}

void TechFunnelLogger::WriteEventOnes(std::string_view eventName) {
    if (All().IsEnabled && All().FiredSingleEvents.emplace(eventName).second) WriteEvent(eventName);
}

}  // namespace game
