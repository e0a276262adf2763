#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct MissionPointId : EntityId<MissionPointId> {  // a named point of a mission's scene
    using EntityId::EntityId;
};

}  // namespace game
