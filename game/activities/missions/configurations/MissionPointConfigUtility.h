#pragma once
#include "game/common/MissionPoints.h"

namespace engine {
class Transform;
}

namespace game {

/// Creates mission points from positions that aren't configured in any mission.
struct MissionPointConfigUtility {
    static MissionPointConfig Convert(const Transform& transform);
    static MissionPointConfig ToMissionPoint(Vector3 position);
};

}  // namespace game
