#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct ItemId : EntityId<ItemId> {
    using EntityId::EntityId;
};
struct EquipmentHolderPointId : EntityId<EquipmentHolderPointId> {  // where on a body something is worn
    using EntityId::EntityId;
};

}  // namespace game
