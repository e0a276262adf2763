#pragma once
#include <exception>
#include <string_view>

#include "engine/base/Log.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

/// A logger that is only present if its level is allowed.
class DevLogger {
public:
    explicit operator bool() const { return _isPresent; }
    void Log(std::string_view message, const SceneObject* context = nullptr) const;

protected:
    DevLogger(bool isPresent, void (*write)(std::string_view)) : _isPresent(isPresent), _write(write) {}

private:
    bool _isPresent;
    void (*_write)(std::string_view text);
};
struct InfoLogger : DevLogger {
    explicit InfoLogger(bool isPresent) : DevLogger(isPresent, &engine::Log::Info) {}
};
struct WarningLogger : DevLogger {
    explicit WarningLogger(bool isPresent) : DevLogger(isPresent, &engine::Log::Warning) {}
};

/// The game's diagnostics. Check for the logger first, so that no text is built for messages that would be dropped:
/// if (auto info = DevLogs::Info()) info.Log("Loaded " + name);
struct DevLogs {
    static InfoLogger Info();
    static WarningLogger Warning();
    static void LogError(std::string_view message);  // always, like exceptions
    static void LogException(const std::exception_ptr& exception);

    static void SetLogLevel(LogLevel logType);
    static LogLevel GetLogLevel();
};

}  // namespace game
