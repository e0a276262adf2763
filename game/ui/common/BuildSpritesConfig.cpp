/*
 * Lists the fields of BuildSpritesConfig for its type description; a new field has to be added
 * here to be described.
 */
#include "game/ui/common/BuildSpritesConfig.h"

namespace game {

DESCRIBE(BuildSpritesConfig, loadingScreen, logoImage, additionalLogoImage, logoOffset, progressBarOffset,
         additionalLogoOffset, additionalLogoSize)

}  // namespace game
