#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct ConversationId : EntityId<ConversationId> {
    using EntityId::EntityId;
};
struct EmotionId : EntityId<EmotionId> {  // for a portrait
    using EntityId::EntityId;
};

}  // namespace game
