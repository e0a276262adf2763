#pragma once
#include "game/GameServices/Mission/FailStageListeners/IFailMissionStageListener.h"

namespace game {

/// Lost with the player's rooster.
struct RoosterDeathFailStageListenerConfig : IFailMissionStageListenerConfig {};

}  // namespace game
