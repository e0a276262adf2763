#include "engine/animation/StatementReader.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Errors.h"
#include "engine/storage/Content.h"

namespace engine {

namespace {

constexpr const char* Folder = "animation";

}  // namespace

void Statement::Fail(const std::string& what) const {
    throw Error(std::string(File) + ":" + std::to_string(Line) + ": " + what);
}

const std::string& Statement::Word(std::size_t index, const char* what) const {
    if (index >= Words.size()) Fail(std::string(what) + " is missing");
    return Words[index];
}

float Statement::Number(std::size_t index, const char* what) const {
    float number = 0;
    if (!ToNumber(Word(index, what), number)) Fail(std::string(what) + " is not a number: " + Words[index]);
    return number;
}

std::vector<Statement> ReadStatements(std::string_view text, std::string_view file) {
    std::vector<Statement> statements;
    int number = 0;
    while (!text.empty()) {
        std::size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        ++number;
        Statement statement{file, number, !line.empty() && (line[0] == ' ' || line[0] == '\t'), {}};
        for (std::size_t i = 0; i < line.size();) {
            if (line[i] == ' ' || line[i] == '\t' || line[i] == '\r') {
                ++i;
            } else if (line[i] == '#') {
                break;
            } else if (line[i] == '"') {
                std::size_t close = line.find('"', i + 1);
                if (close == line.npos) statement.Fail("a quote is not closed");
                statement.Words.emplace_back(line.substr(i + 1, close - i - 1));
                i = close + 1;
            } else {
                std::size_t close = std::min(line.find_first_of(" \t\r#", i), line.size());
                statement.Words.emplace_back(line.substr(i, close - i));
                i = close;
            }
        }
        if (!statement.Words.empty()) statements.push_back(std::move(statement));
    }
    return statements;
}

bool ToNumber(std::string_view text, float& number) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && !text.empty();
}

std::vector<std::string> AnimationFiles(std::string_view extension) { return Content::Files(Folder, extension); }

std::string ReadAnimationFile(const std::string& file) {
    return Content::Read(file.find('/') == file.npos ? std::string(Folder) + "/" + file : file);
}

}  // namespace engine
