#include "engine/base/DateTime.h"

#include <chrono>

namespace engine {
namespace {

constexpr std::int64_t YearOf1970 = 621'355'968'000'000'000;  // in ticks

DateTime SystemNow() {
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    auto since1970 = std::chrono::system_clock::now().time_since_epoch();
    return {YearOf1970 + std::chrono::duration_cast<Ticks>(since1970).count()};
}

DateTime (*s_now)() = &SystemNow;

}  // namespace

DateTime DateTime::UtcNow() { return s_now(); }
void DateTime::SetClock(DateTime (*now)()) { s_now = now != nullptr ? now : &SystemNow; }

}  // namespace engine
