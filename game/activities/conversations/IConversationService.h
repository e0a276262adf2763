#pragma once
#include <string>

#include "engine/loop/Task.h"
#include "engine/ui/Sprite.h"
#include "game/activities/conversations/ConversationId.h"

namespace game {
using namespace engine;

struct Conversation;
struct EmotionId;
struct UnitId;

class IConversationService {
public:
    virtual ~IConversationService() = default;
    virtual Task<> ShowConversation(ConversationId conversationId) = 0;  // waits until it is over
};
class IConversationProvider {
public:
    virtual ~IConversationProvider() = default;
    virtual const ConversationId& CurrentConversationId() const = 0;
};
class IConversationInfoProvider {
public:
    virtual ~IConversationInfoProvider() = default;
    virtual std::string GetUnitName(bool isPlayer, const UnitId& unitId) const = 0;
    virtual Sprite GetUnitIcon(bool isPlayer, const UnitId& unitId, const EmotionId& emotion) const = 0;
};
class IConversationDatabaseConfiguration {
public:
    virtual ~IConversationDatabaseConfiguration() = default;
    virtual const Conversation& GetConversation(const ConversationId& conversationId) const = 0;
};
class IConversationTypingConfiguration {
public:
    virtual ~IConversationTypingConfiguration() = default;
    virtual float WaitingTime() const = 0;
    virtual float TypingDelay() const = 0;
};
class IUnitNamesConfiguration {
public:
    virtual ~IUnitNamesConfiguration() = default;
    virtual std::string GetUnitName(const UnitId& unitId) const = 0;
};

}  // namespace game
