#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct PoliceCategoryId : EntityId<PoliceCategoryId> {
    using EntityId::EntityId;
};

}  // namespace game
