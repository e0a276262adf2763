#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One line of an animation file: words separated by blanks, "quoted ones" may contain blanks, # starts a comment.
/// Indented lines belong to the last unindented one.
struct Statement {
    std::string_view File;
    int Line = 0;
    bool IsIndented = false;
    std::vector<std::string> Words;

    [[noreturn]] void Fail(const std::string& what) const;
    const std::string& Word(std::size_t index, const char* what) const;  // fails with `what` if there is none
    float Number(std::size_t index, const char* what) const;
};

/// `file` must outlive the statements.
std::vector<Statement> ReadStatements(std::string_view text, std::string_view file);
bool ToNumber(std::string_view text, float& number);

/// The files of one kind in content/animation/, by name, and their text.
std::vector<std::string> AnimationFiles(std::string_view extension);
std::string ReadAnimationFile(const std::string& file);

}  // namespace engine
