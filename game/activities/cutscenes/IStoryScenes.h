#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// Scenes that tell something between two things to do. Meanwhile nothing happens to the player, and Submit ends them.
class IStoryScenes {
public:
    virtual ~IStoryScenes() = default;
    /// With these words, or those that the scene has itself. Until the player has his picture back; a scene that can't
    /// be shown is only logged, as the game goes on without it.
    virtual Task<> ShowAsync(GameObjectAssetId scene, LocalizationId words, CancellationToken token) = 0;
    virtual bool IsSeen(GameObjectAssetId scene) const = 0;  // by this player, once
};

}  // namespace game
