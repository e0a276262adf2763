/*
 * Filters the game's messages by level before they reach the engine's log. SetLogLevel turns the
 * level into two flags; Info and Warning hand out loggers that hold a copy of their flag, so one
 * obtained earlier keeps its old state. Errors and exceptions bypass these flags.
 */
#include "game/common/log/DevLogs.h"

#include <string>

#include "engine/base/Errors.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

bool s_isInfoAllowed = true;
bool s_isWarningAllowed = true;

const ResetHook s_reset{[] { DevLogs::SetLogLevel(LogLevel::Info); }};

}  // namespace

void DevLogger::Log(std::string_view message, const SceneObject* context) const {
    if (!_isPresent) {
        Log::Error("Missing null-coalescing operator (`?`) when calling DevLogs. Arguments are always evaluated.");
    }
    _write(context == nullptr ? std::string(message) : std::string(message) + " (" + context->Name() + ")");
}

InfoLogger DevLogs::Info() { return InfoLogger(s_isInfoAllowed); }
WarningLogger DevLogs::Warning() { return WarningLogger(s_isWarningAllowed); }
void DevLogs::LogError(std::string_view message) { Log::Error(message); }
void DevLogs::LogException(const std::exception_ptr& exception) { Log::Exception(exception); }

void DevLogs::SetLogLevel(LogLevel logType) {
    Log::SetLevel(logType);
    // As unsigned, a negative value becomes huge, so this one comparison rejects both ends.
    if (static_cast<unsigned>(logType) > static_cast<unsigned>(LogLevel::Exception)) {
        throw ArgumentOutOfRangeError("There is no log level " + std::to_string(static_cast<int>(logType)), "logType");
    }
    // Error, Assert and Exception clear both flags; Warning leaves only warnings.
    s_isInfoAllowed = logType == LogLevel::Info;
    s_isWarningAllowed = logType == LogLevel::Info || logType == LogLevel::Warning;
}
LogLevel DevLogs::GetLogLevel() { return Log::Level(); }

}  // namespace game
