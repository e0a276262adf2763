#include "game/Project/Configs/Scripts/Game/LevelsSchemes/MessageViewSettings.h"

namespace game {

DESCRIBE(MessageViewSettings, textColor, outlineColor, messageString, lifetime, size, rotation, moveOffsetSideways,
         moveOffsetUpwards, moveHorizontalRotations, sizeCurve, moveCurve, rotateCurve)

}  // namespace game
