/*
 * Writes named milestones with the real time in milliseconds and the available memory to the log,
 * but only while IsEnabled is set.
 */
#include "game/common/log/TechFunnelLogger.h"

#include <cmath>
#include <set>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "engine/program/Device.h"

namespace game {

using namespace engine;

bool TechFunnelLogger::IsEnabled = false;

void TechFunnelLogger::WriteEvent(std::string_view eventName) {
    if (!IsEnabled) return;
    Log::Info(Format("[TechFunnelLogger]: TF.{0}=({1}, {2})", eventName,
                     static_cast<int>(std::lround(Clock::PreciseRealTime() * 1000)),
                     Device::AvailableMemoryMegabytes()));
}

void TechFunnelLogger::WriteEventOnes(std::string_view eventName) {
    static std::set<std::string, std::less<>> firedSingleEvents;
    // IsEnabled is tested first, so a name used while logging is off isn't recorded and can still
    // be written later.
    if (IsEnabled && firedSingleEvents.emplace(eventName).second) WriteEvent(eventName);
}

}  // namespace game
