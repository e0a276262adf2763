#pragma once
#include "game/common/MissionPoints.h"

namespace engine {
class Transform;
}

namespace game {

/// Makes places out of positions that no mission has named.
struct MissionPointConfigUtility {
    static MissionPointConfig Convert(const Transform& transform);
    static MissionPointConfig ToMissionPoint(Vector3 position);
};

}  // namespace game
