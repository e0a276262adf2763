#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// Scenes that tell a part of the story between two missions. The player is safe meanwhile, and Submit skips them.
class IStoryScenes {
public:
    virtual ~IStoryScenes() = default;
    /// Shows the scene with these words, or with its own ones. Ends when the game's camera is back. A scene that can't
    /// be shown is only logged, and the game goes on without it.
    virtual Task<> ShowAsync(GameObjectAssetId scene, LocalizationId words, CancellationToken token) = 0;
    virtual bool IsSeen(GameObjectAssetId scene) const = 0;  // whether this player has already seen it
};

}  // namespace game
