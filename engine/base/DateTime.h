#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// In ticks of 100 ns.
struct TimeSpan {
    static constexpr std::int64_t TicksPerSecond = 10'000'000;
    std::int64_t Ticks = 0;

    static constexpr TimeSpan FromSeconds(double seconds) {
        return {static_cast<std::int64_t>(seconds * static_cast<double>(TicksPerSecond))};
    }
    constexpr double TotalSeconds() const { return static_cast<double>(Ticks) / static_cast<double>(TicksPerSecond); }
    /// "1.02:30:00", "02:30:00.5"; nothing for other texts.
    static std::optional<TimeSpan> FromText(std::string_view text);
    std::string ToText() const;
    auto operator<=>(const TimeSpan&) const = default;
};

/// In ticks of 100 ns since the start of year 1; always UTC.
struct DateTime {
    std::int64_t Ticks = 0;

    static DateTime UtcNow();
    static void SetClock(DateTime (*now)());  // replaces the clock behind UtcNow; nullptr: the system's
    /// "2026-01-31T18:00:00Z", with or without a time or fractions of a second; nothing for other texts.
    static std::optional<DateTime> FromText(std::string_view text);
    static DateTime FromDate(int year, int month, int day);
    std::string ToText() const;
    auto operator<=>(const DateTime&) const = default;
};

constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.Ticks + b.Ticks}; }
constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.Ticks - b.Ticks}; }
constexpr DateTime operator+(DateTime a, TimeSpan b) { return {a.Ticks + b.Ticks}; }
constexpr DateTime operator-(DateTime a, TimeSpan b) { return {a.Ticks - b.Ticks}; }
constexpr TimeSpan operator-(DateTime a, DateTime b) { return {a.Ticks - b.Ticks}; }

}  // namespace engine
