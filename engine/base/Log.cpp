#include "engine/base/Log.h"

#include <cstdio>
#include <string>

#include "engine/base/Errors.h"

namespace engine {
namespace {

LogLevel s_level = LogLevel::Info;

void Write(const char* kind, std::string_view text) {
    std::fprintf(stderr, "%s%.*s\n", kind, static_cast<int>(text.size()), text.data());
}

}  // namespace

void Log::Info(std::string_view text) {
    if (s_level >= LogLevel::Info) Write("", text);
}
void Log::Warning(std::string_view text) {
    if (s_level >= LogLevel::Warning) Write("warning: ", text);
}
void Log::Error(std::string_view text) { Write("error: ", text); }
void Log::Exception(const std::exception_ptr& error, std::string_view where) {
    std::string text(where);
    if (!text.empty()) text += ": ";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        text += e.what();
    } catch (...) {
        text += "unknown error";
    }
    Write("error: ", text);
}
LogLevel Log::Level() { return s_level; }
void Log::SetLevel(LogLevel level) { s_level = level; }
void Log::WriteTo(std::string_view) { Unwritten("Log::WriteTo"); }

}  // namespace engine
