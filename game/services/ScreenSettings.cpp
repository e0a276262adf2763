/*
 * Writes the delay settings as text through FirebaseSettings.
 */
#include "game/services/ScreenSettings.h"

#include "engine/base/Log.h"
#include "game/services/remote/FirebaseSettings.h"

namespace game {

DESCRIBE(LevelCompleteScreenSettings, showNexLevelDelay)
DESCRIBE(ReviveSettings, showScreenDelay)

std::string LevelCompleteScreenSettings::GetSettings() const { return FirebaseSettings::GetSettings(*this); }
std::string ReviveSettings::GetSettings() const {
    // Built once and kept, so the log shows the very text that the caller gets.
    std::string settings = FirebaseSettings::GetSettings(*this);
    Log::Info("ReviveScreen\n" + settings);
    return settings;
}

}  // namespace game
