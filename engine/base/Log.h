#pragma once
#include <exception>
#include <string_view>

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
    static void WriteTo(std::string_view file);
};

}  // namespace engine
