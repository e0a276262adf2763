#include "game/common/MissionPoints.h"

namespace game {

DESCRIBE(MissionPointConfig, linked, id, position, rotation)
DESCRIBE(MissionPositionsSetConfig, Points)

const MissionPointConfig* MissionPositionsSetConfig::Find(const MissionPointId& id) const {
    for (const MissionPointConfig& point : Points) {
        if (id.Value() == point.id) return &point;
    }
    return nullptr;
}

}  // namespace game
