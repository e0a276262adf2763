#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

/// Identifies a unit's look.
struct SkinId : EntityId<SkinId> {
    using EntityId::EntityId;
};

}  // namespace game
