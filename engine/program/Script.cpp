#include "engine/program/Script.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <ranges>

#include "engine/base/Errors.h"
#include "engine/base/HelpLine.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"

namespace engine {
namespace {

struct Word {
    std::string Arguments, Help;
    ScriptStep::Runner Run;
};
std::map<std::string, Word, std::less<>>& Words() {
    static std::map<std::string, Word, std::less<>> words;
    return words;
}

std::vector<std::string> Split(const std::string& line) {
    std::vector<std::string> words;
    for (std::size_t i = 0; i < line.size();) {
        if (line[i] == '#') break;
        if (std::isspace(static_cast<unsigned char>(line[i]))) {
            ++i;
        } else if (line[i] == '"') {
            std::size_t end = line.find('"', i + 1);
            if (end == std::string::npos) throw ArgumentError("A quote is not closed");
            words.push_back(line.substr(i + 1, end - i - 1));
            i = end + 1;
        } else {
            std::size_t end = std::min(line.find_first_of(" \t\r", i), line.size());
            words.push_back(line.substr(i, end - i));
            i = end;
        }
    }
    return words;
}

std::string Join(const ScriptArguments& arguments) {
    std::string text;
    for (std::size_t i = 0; i < arguments.Count(); ++i) text += (i > 0 ? " " : "") + arguments.Text(i);
    return text;
}

// ---- general steps

Task<> WaitSeconds(ScriptArguments arguments) {
    if (Application::HasFocus()) co_return co_await RealSeconds{arguments.Number(0)};
    for (const double end = Clock::PreciseRealTime() + arguments.Number(0); Clock::PreciseRealTime() < end;) {
        co_await NextFrame{};
    }
}

Task<> Print(ScriptArguments arguments) {
    std::printf("%s\n", Query::Ask(Join(arguments)).c_str());
    std::fflush(stdout);
    co_return;
}

/// Empty if the answer is the wanted one, otherwise the actual answer.
std::string Compare(const std::string& question, const std::string& wanted) {
    nlohmann::ordered_json answer;
    try {
        answer = nlohmann::ordered_json::parse(Query::Ask(question));
    } catch (const ArgumentError&) {
        throw;  // it can never be answered
    } catch (const std::exception& error) {
        return error.what();
    }
    std::string text = answer.is_string() ? answer.get<std::string>() : answer.dump();
    char* end = nullptr;
    const bool isBelow = wanted.starts_with('<'), isAbove = wanted.starts_with('>');
    const double figure = std::strtod(wanted.c_str() + (isBelow || isAbove ? 1 : 0), &end);
    bool isRight = text == wanted;
    if (answer.is_number() && *end == 0) {
        const double given = answer.get<double>();
        isRight = isBelow ? given < figure : isAbove ? given > figure : given == figure;
    }
    return isRight ? "" : question + " is still " + text;
}

/// Runs the step that is part of another step's line.
Task<> RunRest(const ScriptArguments& arguments, std::size_t first) {
    std::vector<std::string> words;
    for (std::size_t i = first + 1; i < arguments.Count(); ++i) words.push_back(arguments.Text(i));
    const auto step = Words().find(arguments.Text(first));
    if (step == Words().end()) throw ArgumentError("No step is named " + arguments.Text(first));
    return step->second.Run(ScriptArguments(std::move(words)));
}
Task<> UntilAnswer(ScriptArguments arguments) {
    constexpr float Patience = 10;
    double end = Clock::PreciseRealTime() + arguments.Number(2, Patience);
    for (;;) {
        std::string difference = Compare(arguments.Text(0), arguments.Text(1));
        if (difference.empty()) co_return;
        if (Clock::PreciseRealTime() >= end) {
            throw InvalidOperationError(difference + (Clock::TimeScale() == 0 ? ", and the game stands still" : ""));
        }
        if (arguments.Count() > 3) co_await RunRest(arguments, 3);
        co_await NextFrame{};
    }
}

Task<> Try(ScriptArguments arguments) {
    try {
        co_await RunRest(arguments, 0);
    } catch (const std::exception& error) {
        std::printf("tried %s: %s\n", arguments.Text(0).c_str(), error.what());
    }
}
Task<> If(ScriptArguments arguments) {
    if (Compare(arguments.Text(0), arguments.Text(1)).empty()) co_await RunRest(arguments, 2);
}

Task<> Quit(ScriptArguments) { co_return; }  // recognised by its name

const ScriptStep s_wait{"wait", "SECONDS", "waits, in seconds of the game", &WaitSeconds};
const ScriptStep s_print{"print", "QUERY", "prints the answer to a query, as one line of JSON", &Print};
const ScriptStep s_until{"until", "QUERY VALUE [SECONDS [STEP…]]",
                         "waits until a query gives this answer, or a number below \"<5\" or above \">5\", and repeats "
                         "the step meanwhile; it is an error if that takes longer than SECONDS (10)",
                         &UntilAnswer};
const ScriptStep s_try{"try", "STEP…", "does a step, and goes on if it can't be done", &Try};
const ScriptStep s_if{"if", "QUERY VALUE STEP…", "does a step if a query gives this answer now", &If};
const ScriptStep s_quit{"quit", "", "ends the game", &Quit};
const ScriptStep s_alone{"alone", "", "doesn't start the game itself: for scripts that test single parts", &Quit};

}  // namespace

const std::string& ScriptArguments::Text(std::size_t index) const {
    if (index >= _texts.size()) throw ArgumentError("Too few words");
    return _texts[index];
}
float ScriptArguments::Number(std::size_t index) const {
    const std::string& text = Text(index);
    char* end = nullptr;
    float number = std::strtof(text.c_str(), &end);
    if (end == text.c_str() || *end != 0 || !std::isfinite(number)) throw ArgumentError(text + " is not a number");
    return number;
}
float ScriptArguments::Number(std::size_t index, float ifMissing) const {
    return index < _texts.size() ? Number(index) : ifMissing;
}

namespace {

std::string ValueText(std::string_view value) {
    if (value.starts_with('[') && value.ends_with(']')) {
        std::string list = "[";
        for (const auto item : std::views::split(value.substr(1, value.size() - 2), ',')) {
            list += (list.size() > 1 ? ", " : "") + ValueText(std::string_view(item.begin(), item.end()));
        }
        return list + "]";
    }
    const bool isNumber = !value.empty() && value.find_first_not_of("-0123456789.") == std::string_view::npos;
    const bool isBool = value == "true" || value == "false";
    return isNumber || isBool ? std::string(value) : JsonText(value);
}

}  // namespace

std::string ScriptArguments::Record() const {
    std::string record = R"({"$type": )" + JsonText(Text(0));
    for (std::size_t i = 1; i < Count(); ++i) {
        const std::string_view field = Text(i);
        const std::size_t equals = field.find('=');
        if (equals == std::string_view::npos) throw ArgumentError("Not FIELD=VALUE: " + Text(i));
        record += ", " + JsonText(field.substr(0, equals)) + ": " + ValueText(field.substr(equals + 1));
    }
    return record + "}";
}

ScriptStep::ScriptStep(std::string_view word, std::string_view arguments, std::string_view help, Runner run) {
    Words().emplace(word, Word{std::string(arguments), std::string(help), run});
}
std::string ScriptStep::Describe() {
    std::string text;
    for (const auto& [name, word] : Words()) text += HelpLine(name + " " + word.Arguments, word.Help);
    return text;
}

static bool s_isAlone = false;

Script::Script(std::string file) : _file(std::move(file)) {
    std::ifstream input(_file);
    if (!input) throw ArgumentError("Can't read the script " + _file);
    std::string text;
    for (int number = 1; std::getline(input, text); ++number) {
        try {
            std::vector<std::string> words = Split(text);
            if (words.empty()) continue;
            if (!Words().contains(words[0])) {
                throw ArgumentError("No step is named " + words[0] + "; there are:\n" + ScriptStep::Describe());
            }
            _lines.push_back({number, std::move(words)});
        } catch (const Error& error) {
            throw ArgumentError(_file + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    s_isAlone = !_lines.empty() && _lines[0].Words[0] == "alone";
}

bool Script::HasQuit() const { return _running.empty() && _next < _lines.size() && _lines[_next].Words[0] == "quit"; }

bool Script::IsAlone() { return s_isAlone; }

bool Script::Advance() {
    for (;;) {
        if (!_running.empty()) {
            if (_running[0].IsRunning()) return true;
            const Line& line = _lines[_next - 1];
            try {
                std::exchange(_running, {})[0].Result();
            } catch (const std::exception& error) {
                std::string step;
                for (const std::string& word : line.Words) step += (step.empty() ? "" : " ") + word;
                throw InvalidOperationError(_file + ":" + std::to_string(line.Number) + ": " + step + ": " +
                                            error.what());
            }
        }
        if (_next == _lines.size() || _lines[_next].Words[0] == "quit") return false;
        const std::vector<std::string>& words = _lines[_next++].Words;
        _running.push_back(Words().at(words[0]).Run(ScriptArguments({words.begin() + 1, words.end()})));
    }
}

}  // namespace engine
