#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/common/MissionPointId.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

struct PlayerRepositioningConfig : IMissionPointSetProvider {
    using Implemented = InterfaceList<IMissionPointSetProvider>;
    const MissionPositionsSetConfig& GetAllPositions() const override { return Points; }

    OrderedMap<SceneId, std::vector<MissionPointId>> playerSpawnPointSet;
    MissionPositionsSetConfig Points;

    DESCRIBED(PlayerRepositioningConfig)
};

}  // namespace game
