#include "game/activities/countdowns/LaunchMissionCountdownSettings.h"

namespace game {

DESCRIBE(LaunchMissionCountdownSettings, duration, effectName)

}  // namespace game
