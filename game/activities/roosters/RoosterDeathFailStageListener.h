#pragma once
#include "game/activities/missions/failStageListeners/IFailMissionStageListener.h"

namespace game {

/// Lost with the player's rooster.
struct RoosterDeathFailStageListenerConfig : IFailMissionStageListenerConfig {};

}  // namespace game
