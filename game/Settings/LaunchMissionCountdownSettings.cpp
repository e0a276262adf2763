#include "game/Settings/LaunchMissionCountdownSettings.h"

namespace game {

DESCRIBE(LaunchMissionCountdownSettings, duration, effectName)

}  // namespace game
