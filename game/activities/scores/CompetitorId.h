/*
 * Gives competitors their own id type, with the constructors of EntityId.
 */
#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct CompetitorId : EntityId<CompetitorId> {
    using EntityId::EntityId;
};

}  // namespace game
