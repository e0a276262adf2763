#pragma once
#include "engine/loop/Task.h"
#include "game/activities/missions/failStageListeners/IFailMissionStageListener.h"

namespace game {

/// Lost with the player's rooster.
struct RoosterDeathFailStageListenerConfig : IFailMissionStageListenerConfig {};

/// From a rooster's death to the end of the other one's pose. Whoever has seen enough strikes once more.
Task<> WatchWinner();

}  // namespace game
