#pragma once
#include "engine/loop/Task.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// Shows ads between two moments of play.
class IInterstitialService {
public:
    virtual ~IInterstitialService() = default;
    /// False: the game as a whole allows none now. Otherwise true when the attempt is over, whatever came of it.
    virtual Task<bool> TryShowAsync(InterstitialPlacementName placementName) = 0;
};

}  // namespace game
