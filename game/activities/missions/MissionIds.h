/*
 * Gives mission actions and mission entities an id type of their own each.
 */
#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct MissionActionId : EntityId<MissionActionId> {
    using EntityId::EntityId;
};
struct MissionEntityId : EntityId<MissionEntityId> {
    using EntityId::EntityId;
};

}  // namespace game
