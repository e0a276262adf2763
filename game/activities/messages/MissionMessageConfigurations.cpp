#include "game/activities/messages/MissionMessageConfigurations.h"

#include "engine/base/Format.h"
#include "game/common/AssertUtils.h"
#include "game/common/random/IRandomService.h"

namespace game {

DESCRIBE(MessageData, Id, Author, Message, audioMessage)
DESCRIBE(MessageCategoryData, CategoryId, Messages)
DESCRIBE(MessagesDatabase, Items)
DESCRIBE(MessagesCategoryDatabase, Items)
DESCRIBE(MissionMessageConfigurations, CategoryDatabase, MessagesDatabase, walkieTalkieShowTime, missionTaskShowTime,
         missionIndicatorShowDelay)

const MessageData& MissionMessageConfigurations::GetMessage(const MessageId& messageId) const {
    AssertUtils::NotNull(messageId.IsMissing() ? nullptr : &messageId, "messageId");
    for (const MessageData& message : MessagesDatabase->Items) {
        if (message.Id == messageId) {
            return message;
        }
    }
    std::string unknown = Format("Mission message with Id:{0}", messageId.Text());
    return AssertUtils::NotNull(static_cast<const MessageData*>(nullptr), unknown.c_str());
}

const MessageData& MissionMessageConfigurations::GetRandom(const MessageCategoryId& categoryId,
                                                           IRandomService& randomService) const {
    AssertUtils::NotNull(categoryId.IsMissing() ? nullptr : &categoryId, "categoryId");
    for (const MessageCategoryData& category : CategoryDatabase->Items) {
        if (category.CategoryId == categoryId) {
            int count = static_cast<int>(category.Messages.size());
            return GetMessage(count == 0 ? MessageId()
                                         : category.Messages[static_cast<std::size_t>(randomService.Range(0, count))]);
        }
    }
    std::string unknown = Format("Category message with Id:{0}", categoryId.Text());
    return AssertUtils::NotNull(static_cast<const MessageData*>(nullptr), unknown.c_str());
}

}  // namespace game
