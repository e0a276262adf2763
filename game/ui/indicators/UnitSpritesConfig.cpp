#include "game/ui/indicators/UnitSpritesConfig.h"

namespace game {

DESCRIBE(UnitSpriteSettings, Type, SpriteId, Scale)
DESCRIBE(UnitSpritesConfig, unitSprites)

}  // namespace game
