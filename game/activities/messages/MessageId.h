#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct MessageId : EntityId<MessageId> {  // a line said over the radio
    using EntityId::EntityId;
};
struct MessageCategoryId : EntityId<MessageCategoryId> {
    using EntityId::EntityId;
};

}  // namespace game
