#include "engine/container/Query.h"

#include <cmath>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/base/DateTime.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/container/ContainerBuilder.h"
#include "engine/loop/Clock.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

std::map<std::string, Query::Answerer, std::less<>>& All() {
    static std::map<std::string, Query::Answerer, std::less<>> all;
    return all;
}
IObjectResolver* s_game = nullptr;

Json MemberOf(const Json& value, const std::string& name, std::string_view question) {
    if (value.is_object() && value.contains(name)) return value[name];
    bool isIndex = !name.empty() && name.find_first_not_of("0123456789") == std::string::npos && name.size() < 9;
    if (value.is_array() && isIndex && std::stoul(name) < value.size()) return value[std::stoul(name)];
    throw KeyNotFoundError("The answer to \"" + std::string(question) + "\" has no member " + name + ": " +
                           value.dump());
}

std::string DescribeErrors(IObjectResolver&, std::string_view) { return Json(Log::Errors()).dump(); }
double InMilliseconds(double seconds) { return std::round(seconds * 1000) / 1000; }
std::string DescribeClock(IObjectResolver&, std::string_view) {
    return Json{{"frame", Clock::Frame()},
                {"time", InMilliseconds(Clock::Time())},
                {"realTime", InMilliseconds(Clock::PreciseRealTime())},
                {"timeScale", Clock::TimeScale()},
                {"utcTicks", DateTime::UtcNow().Ticks}}
        .dump();
}
const Query s_errors{"errors", &DescribeErrors};
const Query s_clock{"clock", &DescribeClock};

}  // namespace

Query::Query(std::string_view name, Answerer answer) {
    if (!All().emplace(name, answer).second) Log::Error("Two queries are named " + std::string(name));
}

void Query::SetGame(IObjectResolver* game) { s_game = game; }

IObjectResolver& Query::Game() {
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
    Json answer = Json::parse(found->second(Game(), argument));
    while (dot != std::string_view::npos) {
        auto next = path.find('.', dot + 1);
        answer =
            MemberOf(answer, std::string(path.substr(dot + 1, next == path.npos ? next : next - dot - 1)), question);
        dot = next;
    }
    return answer.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace engine
