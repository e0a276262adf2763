#include "game/activities/messages/MessageMissionNarrativeConfig.h"

namespace game {

DESCRIBE(MessageMissionNarrativeConfig, MissionNameId, MessageCategorySet)

}  // namespace game
