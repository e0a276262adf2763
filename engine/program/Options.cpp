#include "engine/program/Options.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <limits>

#include "engine/base/Errors.h"

namespace engine {
namespace {

double ReadNumber(const std::string& option, const std::string& text, double most) {
    char* end = nullptr;
    double number = std::strtod(text.c_str(), &end);
    if (end == text.c_str() || *end != 0 || !(number >= 0) || number > most) {
        throw ArgumentError(option + " needs a number, not \"" + text + "\"");
    }
    return number;
}

DateTime ReadDate(const std::string& option, const std::string& text) {
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, length = 0;
    int found = std::sscanf(text.c_str(), "%4d-%2d-%2d%n%*1[T ]%2d:%2d%n:%2d%n", &year, &month, &day, &length, &hour,
                            &minute, &length, &second, &length);
    std::string rest = text.substr(std::min<std::size_t>(static_cast<std::size_t>(length), text.size()));
    std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                     std::chrono::day(static_cast<unsigned>(day))};
    bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    if (found < 3 || year < 1 || !date.ok() || !isTime || (!rest.empty() && rest != "Z")) {
        throw ArgumentError(option + " needs a date like 2026-01-31 or 2026-01-31T12:00:00 (UTC), not \"" + text +
                            "\"");
    }
    constexpr std::int64_t DaysTo1970 = 719'162;
    std::int64_t days = std::chrono::sys_days(date).time_since_epoch().count() + DaysTo1970;
    return {(days * 86'400 + hour * 3600 + minute * 60 + second) * TimeSpan::TicksPerSecond};
}

}  // namespace

Options Options::Read(int count, const char* const* arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        std::string option = arguments[i];
        auto value = [&]() -> std::string {
            if (i + 1 == count) throw ArgumentError(option + " needs a value");
            return arguments[++i];
        };
        if (option == "--headless") {
            options.Headless = true;
        } else if (option == "--help") {
            options.Help = true;
        } else if (option == "--fps") {
            options.FramesPerSecond = static_cast<float>(ReadNumber(option, value(), 1000));
            if (options.FramesPerSecond < 1) throw ArgumentError("--fps needs a number from 1 on");
        } else if (option == "--now") {
            options.Now = ReadDate(option, value());
        } else if (option == "--seconds") {
            options.Seconds = ReadNumber(option, value(), 1e9);
        } else if (option == "--seed") {
            options.Seed = static_cast<unsigned>(ReadNumber(option, value(), std::numeric_limits<unsigned>::max()));
        } else if (option == "--data") {
            options.Data = value();
        } else if (option == "--script") {
            options.Script = value();
        } else {
            throw ArgumentError("Unknown option " + option + "; --help lists them");
        }
    }
    return options;
}

const char* Options::Describe() {
    return R"(./play [OPTIONS]
  --headless      runs without a window: each frame counts as 1/60 s and runs as fast as the machine can, and real time
                  and the calendar advance with the frames
  --fps N         headless, with this many frames per second of the game
  --now DATE      sets the calendar, such as 2026-01-31T12:00:00 (UTC). Without it a headless run continues from the
                  last time kept in its data folder; a new folder starts at 2026-01-01T12:00:00
  --seconds N     quits after N seconds
  --seed N        makes all random numbers repeatable
  --data DIR      where saved game, settings and log are kept. By default the player's own folder, or a new one for each
                  run with --script
  --script FILE   plays a script: one step per line, # starts a comment, "double quotes" keep words together. A step
                  that can't be done ends the program with exit code 1. A headless run ends with its script
Steps:
)";
}

}  // namespace engine
