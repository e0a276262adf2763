/*
 * Takes the log level from an optional asset and passes it to DevLogs; a missing asset leaves the
 * current level untouched.
 */
#include "game/common/log/DebugConfigurations.h"

#include "engine/scene/Assets.h"
#include "game/common/log/DevLogs.h"

namespace game {

void DebugConfigurationsUtility::LoadConfig() {
    const auto* configurations = Assets::TryLoad<DebugConfigurations>("DebugConfigurations");
    if (configurations != nullptr) DevLogs::SetLogLevel(configurations->AllowedLogType);
}

DESCRIBE(DebugConfigurations, AllowedLogType)

}  // namespace game
