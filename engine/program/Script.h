#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/loop/Task.h"

namespace engine {

/// What stands behind the word of a step.
class ScriptArguments {
public:
    explicit ScriptArguments(std::vector<std::string> texts = {}) : _texts(std::move(texts)) {}
    std::size_t Count() const { return _texts.size(); }
    const std::string& Text(std::size_t index) const;  // an error when it is missing
    float Number(std::size_t index) const;
    float Number(std::size_t index, float ifMissing) const;
    /// A record as JSON, of the words KIND FIELD=VALUE …; a list is [VALUE,VALUE].
    std::string Record() const;

private:
    std::vector<std::string> _texts;
};

/// A word that play scripts may use. It stands beside the feature that it works on:
///   static const ScriptStep hold{"hold", "ACTION SECONDS", "keeps its button down", &Hold};
/// It begins between two frames, and the next step begins when its task has ended. What can't be done is thrown.
struct ScriptStep {
    using Runner = Task<> (*)(ScriptArguments arguments);
    ScriptStep(std::string_view word, std::string_view arguments, std::string_view help, Runner run);
    static std::string Describe();  // all words, one per line
};

/// Plays the game from a text file: one step per line, # begins a comment, "double quotes" keep words together.
/// An error names the file and line.
class Script {
public:
    explicit Script(std::string file);
    /// Between two frames: begins all steps that can begin. False when the script is over.
    bool Advance();
    bool HasQuit() const;  // over, and at the word "quit"
    /// The latest script begins with the word "alone": the game itself is not to start.
    static bool IsAlone();

private:
    struct Line {
        int Number;
        std::vector<std::string> Words;
    };

    std::string _file;
    std::vector<Line> _lines;
    std::size_t _next = 0;
    std::vector<Task<>> _running;  // the present step: none or one
};

}  // namespace engine
