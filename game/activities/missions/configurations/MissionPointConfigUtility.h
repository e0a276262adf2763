#pragma once
#include "game/common/MissionPoints.h"

namespace engine {
class Transform;
}

namespace game {

/// Turns positions that aren't named by any mission into mission points.
struct MissionPointConfigUtility {
    static MissionPointConfig Convert(const Transform& transform);
    static MissionPointConfig ToMissionPoint(Vector3 position);
};

}  // namespace game
