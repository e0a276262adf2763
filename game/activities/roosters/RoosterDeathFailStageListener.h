#pragma once
#include <utility>

#include "engine/base/Delegate.h"
#include "engine/loop/Task.h"
#include "game/activities/missions/failStageListeners/IFailMissionStageListener.h"

namespace game {

/// The stage is lost when the player's rooster dies.
struct RoosterDeathFailStageListenerConfig : IFailMissionStageListenerConfig {
    explicit RoosterDeathFailStageListenerConfig(Delegate<void()> coverScreen) : CoverScreen(std::move(coverScreen)) {}
    Delegate<void()> CoverScreen;  // once the winner has been seen
};

/// Waits after a rooster's death until the winner's pose ends. Pressing Attack skips the rest, and the whole pose if it
/// is the opponent's.
Task<> WatchWinner(bool isOwn);

}  // namespace game
