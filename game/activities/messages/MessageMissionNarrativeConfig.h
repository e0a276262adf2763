#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/activities/messages/MessageId.h"

namespace game {
using namespace engine;

class IMissionNarrativeConfig {
public:
    virtual ~IMissionNarrativeConfig() = default;
};
struct MessageMissionNarrativeConfig : IMissionNarrativeConfig {
    MessageId MissionNameId;  // the message whose text is the mission's name
    std::vector<MessageCategoryId> MessageCategorySet;

    DESCRIBED(MessageMissionNarrativeConfig)
};

}  // namespace game
