#include "game/Project/Configs/Scripts/Game/LevelsSchemes/BuildSpritesConfig.h"

namespace game {

DESCRIBE(BuildSpritesConfig, loadingScreen, logoImage, additionalLogoImage, logoOffset, progressBarOffset,
         additionalLogoOffset, additionalLogoSize)

}  // namespace game
