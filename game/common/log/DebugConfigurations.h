#pragma once
#include "engine/base/Log.h"
#include "engine/base/Type.h"

namespace engine {
DESCRIBE_ENUM(LogLevel, Error, Assert, Warning, Info, Exception)
}

namespace game {
using namespace engine;

struct DebugConfigurations {
    LogLevel AllowedLogType = LogLevel::Info;  // the least important messages that are logged
    DESCRIBED(DebugConfigurations)
};

struct DebugConfigurationsUtility {
    /// Called once, when the program starts. Without such an asset everything is logged.
    static void LoadConfig();
};

}  // namespace game
