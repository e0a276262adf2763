#pragma once
#include <string_view>

namespace game {

/// Milestones of start-up, with their time and the memory that is left. Switched off: a call costs nothing.
struct TechFunnelLogger {
    static bool IsEnabled;
    static void WriteEvent(std::string_view eventName);
    static void WriteEventOnes(std::string_view eventName);  // the first time only
};

}  // namespace game
