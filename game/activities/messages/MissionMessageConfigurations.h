/*
 * Describes the spoken messages of missions and how long they are shown. One database lists the
 * messages themselves, the other groups their ids under categories, so a category leads to ids and
 * an id to a message. Users read them through an interface that hands out references, not copies.
 * The struct behind it only points to the two databases and does not own them, so they have to
 * outlive it.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/activities/messages/MessageId.h"
#include "game/audio/SoundKey.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class IRandomService;

struct MessageData {
    // Refers to the string inside this message and lives no longer than it. An empty key means
    // that there is no sound to play.
    const std::string& AudioKey() const { return audioMessage.Key; }

    MessageId Id;
    LocalizationId Author;   // the speaker's name
    LocalizationId Message;  // the spoken text
    SoundKey audioMessage;

    DESCRIBED(MessageData)
};
struct MessageCategoryData {
    MessageCategoryId CategoryId;
    std::vector<MessageId> Messages;

    DESCRIBED(MessageCategoryData)
};
struct MessagesDatabase {
    using ListItem = MessageData;
    std::vector<MessageData> Items;

    DESCRIBED(MessagesDatabase)
};
struct MessagesCategoryDatabase {
    using ListItem = MessageCategoryData;
    std::vector<MessageCategoryData> Items;

    DESCRIBED(MessagesCategoryDatabase)
};

class IMissionMessageConfigurations {
public:
    virtual ~IMissionMessageConfigurations() = default;
    virtual float WalkieTalkieShowTime() const = 0;       // s
    virtual float MissionTaskShowTime() const = 0;        // s
    virtual float MissionIndicatorShowDelay() const = 0;  // s
    virtual const MessageData& GetMessage(const MessageId& messageId) const = 0;
    // MissionMessagePresenter keeps a pointer to the result for the whole show time, so an
    // implementation has to return a message that stays where it is, never a temporary.
    virtual const MessageData& GetRandom(const MessageCategoryId& categoryId, IRandomService& randomService) const = 0;
};

struct MissionMessageConfigurations : IMissionMessageConfigurations {
    using Implemented = InterfaceList<IMissionMessageConfigurations>;
    float WalkieTalkieShowTime() const override { return walkieTalkieShowTime; }
    float MissionTaskShowTime() const override { return missionTaskShowTime; }
    float MissionIndicatorShowDelay() const override { return missionIndicatorShowDelay; }
    const MessageData& GetMessage(const MessageId& messageId) const override;
    const MessageData& GetRandom(const MessageCategoryId& categoryId, IRandomService& randomService) const override;

    const MessagesCategoryDatabase* CategoryDatabase = nullptr;
    // The type needs its game:: here, because the member has the same name and hides it inside
    // this struct.
    const game::MessagesDatabase* MessagesDatabase = nullptr;
    float walkieTalkieShowTime = 8;
    float missionTaskShowTime = 5;
    float missionIndicatorShowDelay = 2;

    DESCRIBED(MissionMessageConfigurations)
};

}  // namespace game
