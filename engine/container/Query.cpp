/*
 * Keeps named queries in one map and answers them as JSON. Constructing a Query enters its
 * function through Keep; Ask then splits the question, runs the function against the current
 * container, parses the text it returns and follows the dotted path into it. Two queries are
 * defined here, for logged errors and for the clock.
 */
#include "engine/container/Query.h"

#include <cmath>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/base/DateTime.h"
#include "engine/base/Errors.h"
#include "engine/base/HelpLine.h"
#include "engine/base/Log.h"
#include "engine/container/ContainerBuilder.h"
#include "engine/loop/Clock.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

struct Known {
    std::string Help;
    std::function<std::string(IObjectResolver&, std::string_view)> Answer;
};
// A static inside a function, because queries in other source files may register before this
// file's own statics exist. std::less<> lets find take a string_view.
std::map<std::string, Known, std::less<>>& All() {
    static std::map<std::string, Known, std::less<>> all;
    return all;
}
IObjectResolver* s_game = nullptr;

// Returns a copy, which lets Ask overwrite the value it has just searched.
Json MemberOf(const Json& value, const std::string& name, std::string_view question) {
    if (value.is_object() && value.contains(name)) return value[name];
    // At most eight digits, a number that can't overflow std::stoul.
    bool isIndex = !name.empty() && name.find_first_not_of("0123456789") == std::string::npos && name.size() < 9;
    if (value.is_array() && isIndex && std::stoul(name) < value.size()) return value[std::stoul(name)];
    throw KeyNotFoundError("The answer to \"" + std::string(question) + "\" has no member " + name + ": " +
                           value.dump());
}

std::string DescribeErrors(IObjectResolver&, std::string_view) { return Json(Log::Errors()).dump(); }
// The result is still in seconds, rounded to three decimals: 1.23456 becomes 1.235.
double InMilliseconds(double seconds) { return std::round(seconds * 1000) / 1000; }
std::string DescribeClock(IObjectResolver&, std::string_view) {
    return Json{{"frame", Clock::Frame()},
                {"time", InMilliseconds(Clock::Time())},
                {"realTime", InMilliseconds(Clock::PreciseRealTime())},
                {"timeScale", Clock::TimeScale()},
                {"utcTicks", DateTime::UtcNow().Ticks}}
        .dump();
}
const Query s_errors{"errors", "every error since the start", &DescribeErrors};
const Query s_clock{"clock", "frame, time and time scale", &DescribeClock};

}  // namespace

void Query::Keep(std::string_view name, std::string_view help, Any answer, Caller call) {
    Known known{std::string(help), [answer, call](IObjectResolver& game, std::string_view argument) {
                    return call(answer, game, argument);
                }};
    // emplace leaves an existing entry alone: the first query of a name stays, the second is only
    // logged.
    if (!All().emplace(name, std::move(known)).second) Log::Error("Two queries are named " + std::string(name));
}

std::string Query::Describe() {
    std::string text;
    for (const auto& [name, known] : All()) text += HelpLine(name, known.Help);
    return text;
}

void Query::SetGame(IObjectResolver* game) { s_game = game; }

IObjectResolver& Query::Game() {
    // Built once, at the first call, even if a game is set by then.
    static std::unique_ptr<IObjectResolver> none = ContainerBuilder().Build();
    return s_game != nullptr ? *s_game : *none;
}

std::string Query::Ask(std::string_view question) {
    auto space = question.find(' ');
    std::string_view path = question.substr(0, space);
    std::string_view argument = space == std::string_view::npos ? "" : question.substr(space + 1);
    auto dot = path.find('.');
    auto found = All().find(path.substr(0, dot));
    if (found == All().end()) {
        std::string names;
        for (const auto& [name, answer] : All()) names += " " + name;
        throw ArgumentError("No query is named " + std::string(path.substr(0, dot)) + "; there are:" + names);
    }
    Json answer = Json::parse(found->second.Answer(Game(), argument));
    // For "clock.time" the dot is at 5 and next is npos, which makes substr take all the rest:
    // "time".
    while (dot != std::string_view::npos) {
        auto next = path.find('.', dot + 1);
        answer =
            MemberOf(answer, std::string(path.substr(dot + 1, next == path.npos ? next : next - dot - 1)), question);
        dot = next;
    }
    // Invalid UTF-8 is replaced here; by default dump would throw.
    return answer.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace engine
