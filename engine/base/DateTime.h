#pragma once
#include <compare>
#include <cstdint>

namespace engine {

/// In ticks of 100 ns.
struct TimeSpan {
    static constexpr std::int64_t TicksPerSecond = 10'000'000;
    std::int64_t Ticks = 0;

    static constexpr TimeSpan FromSeconds(double seconds) {
        return {static_cast<std::int64_t>(seconds * static_cast<double>(TicksPerSecond))};
    }
    constexpr double TotalSeconds() const { return static_cast<double>(Ticks) / static_cast<double>(TicksPerSecond); }
    auto operator<=>(const TimeSpan&) const = default;
};

/// In ticks of 100 ns since the start of year 1; always UTC.
struct DateTime {
    std::int64_t Ticks = 0;

    static DateTime UtcNow();
    /// Where UtcNow reads the time from now on; nullptr: the system's clock.
    static void SetClock(DateTime (*now)());
    auto operator<=>(const DateTime&) const = default;
};

constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.Ticks + b.Ticks}; }
constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.Ticks - b.Ticks}; }
constexpr DateTime operator+(DateTime a, TimeSpan b) { return {a.Ticks + b.Ticks}; }
constexpr DateTime operator-(DateTime a, TimeSpan b) { return {a.Ticks - b.Ticks}; }
constexpr TimeSpan operator-(DateTime a, DateTime b) { return {a.Ticks - b.Ticks}; }

}  // namespace engine
