#include "game/ui/messages/MessageViewSettings.h"

namespace game {

DESCRIBE(MessageViewSettings, textColor, outlineColor, messageString, lifetime, size, rotation, moveOffsetSideways,
         moveOffsetUpwards, moveHorizontalRotations, sizeCurve, moveCurve, rotateCurve)

}  // namespace game
