#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

/// What a unit looks like.
struct SkinId : EntityId<SkinId> {
    using EntityId::EntityId;
};

}  // namespace game
