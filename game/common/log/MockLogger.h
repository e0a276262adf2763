#pragma once
#include <exception>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

/// The log as a service, for classes that are given a logger instead of using the program's.
class ILogger {
public:
    virtual ~ILogger() = default;
    virtual bool IsLogTypeAllowed(LogLevel logType) const = 0;
    virtual void Log(LogLevel logType, std::string_view message) = 0;
    virtual void LogException(const std::exception_ptr& exception) = 0;
};

/// Writes to the program's log.
class DefaultLogger final : public Implements<ILogger> {
public:
    bool IsLogTypeAllowed(LogLevel logType) const override { return logType <= engine::Log::Level(); }
    void Log(LogLevel logType, std::string_view message) override {
        if (logType == LogLevel::Info) return engine::Log::Info(message);
        if (logType == LogLevel::Warning) return engine::Log::Warning(message);
        engine::Log::Error(message);
    }
    void LogException(const std::exception_ptr& exception) override { engine::Log::Exception(exception); }
};

/// Logs nothing: used in players' builds.
class MockLogger final : public Implements<ILogger> {
public:
    bool IsLogTypeAllowed(LogLevel) const override { return false; }
    void Log(LogLevel, std::string_view) override {}
    void LogException(const std::exception_ptr&) override {}

    bool logEnabled = false;  // stored, but has no effect
    LogLevel filterLogType = LogLevel::Error;
};

}  // namespace game
