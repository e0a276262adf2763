/*
 * Converts dates and time spans between ticks and text, and supplies the current time through a
 * clock that can be replaced. Both FromText methods run a Scanner over the text; it reads on after
 * a failure, so its numbers count only once Ok and an empty rest have been checked. Both ToText
 * methods split off the whole days and leave the time of day to TimeText. Dates go through
 * chrono's day count from 1970, which UnixEpoch shifts to year 1.
 */
#include "engine/base/DateTime.h"

#include <charconv>
#include <chrono>
#include <cstdio>

namespace engine {
namespace {

using Days = std::chrono::days;
constexpr std::int64_t TicksPerDay = 86'400 * TimeSpan::TicksPerSecond;
constexpr std::int64_t UnixEpoch = 719'162 * TicksPerDay;  // 1970, counted from year 1

DateTime SystemNow() {
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return {UnixEpoch + std::chrono::duration_cast<Ticks>(sinceEpoch).count()};
}

DateTime (*s_now)() = &SystemNow;

/// Reads parts of a text one after another. Once one is missing, all later ones fail too.
struct Scanner {
    std::string_view Text;
    bool Ok = true;
    std::int64_t Number(std::size_t least = 1, std::size_t most = 9) {
        std::int64_t value = 0;
        std::size_t count = 0;
        while (count < most && count < Text.size() && Text[count] >= '0' && Text[count] <= '9') ++count;
        if (count < least) return Ok = false;
        std::from_chars(Text.data(), Text.data() + count, value);
        Text.remove_prefix(count);
        return value;
    }
    bool Take(char c) {
        if (Text.empty() || Text.front() != c) return false;
        Text.remove_prefix(1);
        return true;
    }
    // Take comes first so that the character is consumed even after an earlier failure; Ok never
    // turns true again.
    void Need(char c) { Ok = Take(c) && Ok; }
    std::int64_t Fraction() {  // in ticks
        std::int64_t ticks = 0;
        if (!Take('.')) return 0;
        std::int64_t unit = TimeSpan::TicksPerSecond;
        if (Text.empty()) Ok = false;
        while (!Text.empty() && Text.front() >= '0' && Text.front() <= '9') {
            // Each digit is worth a tenth of the one before: ".25" gives 2,000,000 + 500,000
            // ticks. From the eighth digit on the unit is 0, so further digits are read but add
            // nothing.
            unit /= 10;
            ticks += (Text.front() - '0') * unit;
            Text.remove_prefix(1);
        }
        return ticks;
    }
    std::int64_t Time() {  // hh:mm:ss[.f], in ticks
        std::int64_t hours = Number(2, 2);
        Need(':');
        std::int64_t minutes = Number(2, 2);
        Need(':');
        std::int64_t seconds = Number(2, 2);
        if (hours > 23 || minutes > 59 || seconds > 59) Ok = false;
        return ((hours * 60 + minutes) * 60 + seconds) * TimeSpan::TicksPerSecond + Fraction();
    }
};

// Expects ticks from 0 to less than a day, so the seconds fit an int and the hours stay below 24.
std::string TimeText(std::int64_t ticks) {
    auto seconds = static_cast<int>(ticks / TimeSpan::TicksPerSecond);
    char text[32];
    int length = std::snprintf(text, sizeof(text), "%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
    // Seven digits are written and the zeros at the end cut: 5,000,000 gives ".5". As rest isn't
    // 0, the loop stops before it reaches the point.
    if (auto rest = static_cast<int>(ticks % TimeSpan::TicksPerSecond)) {
        length += std::snprintf(text + length, sizeof(text) - static_cast<std::size_t>(length), ".%07d", rest);
        while (text[length - 1] == '0') --length;
    }
    return {text, static_cast<std::size_t>(length)};
}

}  // namespace

std::optional<TimeSpan> TimeSpan::FromText(std::string_view text) {
    Scanner scanner{text};
    bool isNegative = scanner.Take('-');
    std::int64_t days = 0;
    // A point before the first colon ends the days, one after it starts the fraction. In
    // "1.02:30:00" the point is at 1 and the colon at 4. Without a point, find gives npos, which
    // is never the smaller.
    if (auto point = scanner.Text.find('.'); point < scanner.Text.find(':')) {
        days = scanner.Number();
        scanner.Need('.');
    }
    std::int64_t ticks = days * TicksPerDay + scanner.Time();
    if (!scanner.Ok || !scanner.Text.empty()) return std::nullopt;
    return TimeSpan{isNegative ? -ticks : ticks};
}

std::string TimeSpan::ToText() const {
    std::string text = Ticks < 0 ? "-" : "";
    std::int64_t size = Ticks < 0 ? -Ticks : Ticks;
    if (size >= TicksPerDay) text += std::to_string(size / TicksPerDay) + ".";
    return text + TimeText(size % TicksPerDay);
}

DateTime DateTime::UtcNow() { return s_now(); }
void DateTime::SetClock(DateTime (*now)()) { s_now = now != nullptr ? now : &SystemNow; }

// Doesn't check its parts; FromText does so before it calls this.
DateTime DateTime::FromDate(int year, int month, int day) {
    std::chrono::year_month_day date{std::chrono::year{year}, std::chrono::month{static_cast<unsigned>(month)},
                                     std::chrono::day{static_cast<unsigned>(day)}};
    return {UnixEpoch + std::chrono::sys_days{date}.time_since_epoch().count() * TicksPerDay};
}

std::optional<DateTime> DateTime::FromText(std::string_view text) {
    Scanner scanner{text};
    auto year = static_cast<int>(scanner.Number(4, 4));
    scanner.Need('-');
    auto month = static_cast<unsigned>(scanner.Number(2, 2));
    scanner.Need('-');
    auto day = static_cast<unsigned>(scanner.Number(2, 2));
    // Year 0 is valid to chrono but lies before tick 0. ok() also rejects days that the month
    // lacks, such as 02-30.
    if (!scanner.Ok || year < 1 ||
        !std::chrono::year_month_day{std::chrono::year{year}, std::chrono::month{month}, std::chrono::day{day}}.ok()) {
        return std::nullopt;
    }
    DateTime date = FromDate(year, static_cast<int>(month), static_cast<int>(day));
    if (scanner.Take('T') || scanner.Take(' ')) date.Ticks += scanner.Time();
    scanner.Take('Z');
    if (!scanner.Ok || !scanner.Text.empty()) return std::nullopt;
    return date;
}

std::string DateTime::ToText() const {
    // Division rounds towards zero, so times before 1970 need one day less unless they fall on
    // midnight. One tick before 1970 gives 0 with remainder -1, hence day -1: 1969-12-31.
    std::chrono::year_month_day date{std::chrono::sys_days{
        Days{(Ticks - UnixEpoch) / TicksPerDay - ((Ticks - UnixEpoch) % TicksPerDay < 0 ? 1 : 0)}}};
    char text[16];
    std::snprintf(text, sizeof(text), "%04d-%02u-%02uT", static_cast<int>(date.year()) % 10000,
                  static_cast<unsigned>(date.month()) % 100, static_cast<unsigned>(date.day()) % 100);
    return text + TimeText(Ticks % TicksPerDay) + "Z";
}

}  // namespace engine
