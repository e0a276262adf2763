#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/GameServices/Mission/Configurations/MissionPoints.h"
#include "game/GameServices/Mission/MissionPointId.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"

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
