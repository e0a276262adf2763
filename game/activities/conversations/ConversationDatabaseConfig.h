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

/// One line of a conversation, with the answers that the player can choose.
struct UnitResponse {
    std::string Id;  // within its conversation
    bool IsPlayer = false;
    game::UnitId UnitId;                // the speaker, if it isn't the player
    LocalizationId ShortLineLocalized;  // on the button, when the player has a choice
    LocalizationId LineLocalized;       // may be missing
    EmotionId Emotion;
    bool PortraitFlip = false;
    SpriteAssetId ActionIcon;  // of the button
    ConversationActionType Action = ConversationActionType::None;
    std::vector<std::string> NextResponseIds;  // empty: the conversation ends

    DESCRIBED(UnitResponse)
};
struct Conversation {
    /// In the order of the configuration.
    std::vector<const UnitResponse*> GetUnitResponses(std::span<const std::string> ids) const;

    game::ConversationId ConversationId;
    std::vector<UnitResponse> AllUnitResponses;
    std::vector<std::string> StartResponses;

    DESCRIBED(Conversation)
};
struct ConversationDatabaseConfig {
    const Conversation& GetConversation(const ConversationId& conversationId) const;  // throws if there is none

    std::vector<Conversation> Conversations;

    DESCRIBED(ConversationDatabaseConfig)
};
struct ConversationTypingConfig {
    float TypingDelay = 0;  // seconds between two letters
    float WaitingTime = 0;  // seconds for which a complete line stays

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
