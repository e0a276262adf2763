/*
 * Lists the fields of the house and shop styles for the engine's type descriptions.
 */
#include "game/world/buildings/HouseStyle.h"

namespace game {

DESCRIBE(HouseStyle, Windows, Walls, Bases, Trim, RoofTone, Roof, HasFireEscape, HasBalconies, Steps)
DESCRIBE(ShopStyle, Word, Board, Letters, Awning, OtherAwning, Goods, Thing)
DESCRIBE(ShopStyles, Shops)

}  // namespace game
