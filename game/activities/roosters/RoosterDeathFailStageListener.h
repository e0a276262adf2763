#pragma once
#include "engine/loop/Task.h"
#include "game/activities/missions/failStageListeners/IFailMissionStageListener.h"

namespace game {

/// The stage fails when the player's rooster dies.
struct RoosterDeathFailStageListenerConfig : IFailMissionStageListenerConfig {};

/// Lasts from a rooster's death to the end of the winner's pose. The player can skip it by pressing the attack button.
Task<> WatchWinner();

}  // namespace game
