#pragma once
#include "engine/loop/Task.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// Shows ads between two moments of play.
class IInterstitialService {
public:
    virtual ~IInterstitialService() = default;
    /// False: the game doesn't allow any ad now. Otherwise true once the attempt is over, whatever the outcome.
    virtual Task<bool> TryShowAsync(InterstitialPlacementName placementName) = 0;
};

}  // namespace game
