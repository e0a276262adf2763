#pragma once
#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "engine/ui/Sprite.h"

namespace game {
using namespace engine;

struct LaunchMissionCountdownConfig {
    Vector3 Position{0};  // of the launch point
    Sprite Icon;          // of the mission on the map
    engine::Color Color;  // of the mission on the map
};
/// Counts down the time for which the player has to stay at a mission's launch point.
class ILaunchMissionCountdownService {
public:
    virtual ~ILaunchMissionCountdownService() = default;
    virtual Task<> CountdownAsync(LaunchMissionCountdownConfig config, CancellationToken cancellationToken) = 0;
};

}  // namespace game
