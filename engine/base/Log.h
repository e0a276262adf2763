#pragma once
#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The program's log: standard error and, once the data folder is known, a file there. Main thread and jobs alike.
enum class LogLevel { Error, Assert, Warning, Info, Exception };
struct Log {
    static void Info(std::string_view text);
    static void Warning(std::string_view text);
    static void Error(std::string_view text);
    static void Exception(const std::exception_ptr& error, std::string_view where = {});
    /// What is less important than this is dropped; errors and exceptions always pass.
    static LogLevel Level();
    static void SetLevel(LogLevel level);
    /// From now on also into this file, which begins with the given line. That of the run before is kept beside it.
    static void WriteTo(const std::string& file, std::string_view firstLine);
    /// The seconds that start each line of the file.
    static void SetClock(float (*seconds)());
    /// The latest errors and exceptions, oldest first: "20 × " stands before what came 20 times in a row.
    static std::vector<std::string> Errors();
};

}  // namespace engine
