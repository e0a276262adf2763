#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/loop/Task.h"

namespace engine {

/// The words after the name of a step.
class ScriptArguments {
public:
    explicit ScriptArguments(std::vector<std::string> texts = {}) : _texts(std::move(texts)) {}
    std::size_t Count() const { return _texts.size(); }
    const std::string& Text(std::size_t index) const;  // throws if missing
    float Number(std::size_t index) const;
    float Number(std::size_t index, float ifMissing) const;
    /// Makes a record as JSON from the words KIND FIELD=VALUE …; a list is [VALUE,VALUE].
    std::string Record() const;

private:
    std::vector<std::string> _texts;
};

/// A step for play scripts, defined beside the feature it works on:
///   static const ScriptStep hold{"hold", "ACTION SECONDS", "keeps its button down", &Hold};
/// It begins between two frames, and the next step begins when its task has ended. Throws if it can't be done.
struct ScriptStep {
    using Runner = Task<> (*)(ScriptArguments arguments);
    ScriptStep(std::string_view word, std::string_view arguments, std::string_view help, Runner run);
    static std::string Describe();  // all words, one per line
};

/// Plays the game from a text file: one step per line, # starts a comment, "double quotes" keep words together. Errors
/// name the file and line.
class Script {
public:
    explicit Script(std::string file);
    /// Call between two frames: starts all steps that can start. False when the script is over.
    bool Advance();
    bool HasQuit() const;  // it ended with the step "quit"
    /// Whether the latest script starts with the step "alone", so the game itself mustn't start.
    static bool IsAlone();

private:
    struct Line {
        int Number;
        std::vector<std::string> Words;
    };

    std::string _file;
    std::vector<Line> _lines;
    std::size_t _next = 0;
    std::vector<Task<>> _running;  // the current step: none or one
};

}  // namespace engine
