#include "game/activities/conversations/ConversationDatabaseConfig.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "game/common/configs/ConfigurationException.h"

namespace game {

DESCRIBE(UnitResponse, Id, IsPlayer, UnitId, ShortLineLocalized, LineLocalized, Emotion, PortraitFlip, ActionIcon,
         Action, NextResponseIds)
DESCRIBE(Conversation, ConversationId, AllUnitResponses, StartResponses)
DESCRIBE(ConversationDatabaseConfig, Conversations)
DESCRIBE(ConversationTypingConfig, TypingDelay, WaitingTime)
DESCRIBE(EmotionsConfig, Emotions)
DESCRIBE(UnitNameConfig, UnitId, UnitName)
DESCRIBE(UnitNamesConfig, UnitNames)

std::vector<const UnitResponse*> Conversation::GetUnitResponses(std::span<const std::string> ids) const {
    std::vector<const UnitResponse*> responses;
    for (const UnitResponse& response : AllUnitResponses) {
        if (std::find(ids.begin(), ids.end(), response.Id) != ids.end()) {
            responses.push_back(&response);
        }
    }
    return responses;
}

const Conversation& ConversationDatabaseConfig::GetConversation(const ConversationId& conversationId) const {
    for (const Conversation& conversation : Conversations) {
        if (conversation.ConversationId == conversationId) {
            return conversation;
        }
    }
    throw ConfigurationException(Format("Can't find {0} with id {1}", "Conversation", conversationId.Text()));
}

}  // namespace game
