#include "game/GameServices/Narrative/MessageMissionNarrativeConfig.h"

namespace game {

DESCRIBE(MessageMissionNarrativeConfig, MissionNameId, MessageCategorySet)

}  // namespace game
