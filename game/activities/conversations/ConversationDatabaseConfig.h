#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/activities/conversations/ConversationId.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

enum class ConversationActionType { AcceptSideMission, Decline, None, AcceptMission };
DESCRIBE_ENUM(ConversationActionType, AcceptSideMission, Decline, None, AcceptMission)

/// One line of a conversation, and the player's possible answers.
struct UnitResponse {
    std::string Id;  // unique within its conversation
    bool IsPlayer = false;
    game::UnitId UnitId;                // the speaker, unless it is the player
    LocalizationId ShortLineLocalized;  // on the button, if the player has a choice
    LocalizationId LineLocalized;       // may be missing
    EmotionId Emotion;
    bool PortraitFlip = false;
    SpriteAssetId ActionIcon;  // for the button
    ConversationActionType Action = ConversationActionType::None;
    std::vector<std::string> NextResponseIds;  // none: the conversation ends

    DESCRIBED(UnitResponse)
};
struct Conversation {
    /// Returned in the order they were authored.
    std::vector<const UnitResponse*> GetUnitResponses(std::span<const std::string> ids) const;

    game::ConversationId ConversationId;
    std::vector<UnitResponse> AllUnitResponses;
    std::vector<std::string> StartResponses;

    DESCRIBED(Conversation)
};
struct ConversationDatabaseConfig {
    const Conversation& GetConversation(const ConversationId& conversationId) const;  // throws if missing

    std::vector<Conversation> Conversations;

    DESCRIBED(ConversationDatabaseConfig)
};
struct ConversationTypingConfig {
    float TypingDelay = 0;  // seconds between letters
    float WaitingTime = 0;  // seconds that a complete line stays

    DESCRIBED(ConversationTypingConfig)
};
struct EmotionsConfig {
    std::vector<EmotionId> Emotions;

    DESCRIBED(EmotionsConfig)
};
struct UnitNameConfig {
    game::UnitId UnitId;
    LocalizationId UnitName;

    DESCRIBED(UnitNameConfig)
};
struct UnitNamesConfig {
    std::vector<UnitNameConfig> UnitNames;

    DESCRIBED(UnitNamesConfig)
};

}  // namespace game
