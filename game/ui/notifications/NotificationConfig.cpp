/*
 * Lists the fields of the notification config structs for the engine's type description.
 */
#include "game/ui/notifications/NotificationConfig.h"

namespace game {

DESCRIBE(NotificationPositionConfig, Type, Position)
DESCRIBE(NotificationTextConfig, Type, Text)
DESCRIBE(NotificationConfig, positionConfig, textConfig)

}  // namespace game
