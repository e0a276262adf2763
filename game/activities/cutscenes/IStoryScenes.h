#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// Scenes that tell the story between two missions. Nothing can happen to the player meanwhile, and Submit skips them.
class IStoryScenes {
public:
    virtual ~IStoryScenes() = default;
    /// Shows these words, or else the scene's own, and returns once the player has the game's picture back. If a scene
    /// can't be shown it only logs that, as the game can go on without it.
    virtual Task<> ShowAsync(GameObjectAssetId scene, LocalizationId words, CancellationToken token) = 0;
    /// The mission goes on: friends who stayed after this scene to fight beside the hero are there again.
    virtual void Resume(GameObjectAssetId scene) = 0;
    virtual bool IsSeen(GameObjectAssetId scene) const = 0;  // this player has already seen it
};

}  // namespace game
