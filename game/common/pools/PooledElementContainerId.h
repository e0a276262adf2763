/*
 * Defines an id type distinct from other EntityId types.
 */
#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct PooledElementContainerId : EntityId<PooledElementContainerId> {
    using EntityId::EntityId;
};

}  // namespace game
