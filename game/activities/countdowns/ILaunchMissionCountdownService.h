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
    Sprite Icon;          // the mission's, on the map
    engine::Color Color;  // the mission's, on the map
};
/// Counts down the time that a player has to stay at a mission's launch point.
class ILaunchMissionCountdownService {
public:
    virtual ~ILaunchMissionCountdownService() = default;
    virtual Task<> CountdownAsync(LaunchMissionCountdownConfig config, CancellationToken cancellationToken) = 0;
};

}  // namespace game
