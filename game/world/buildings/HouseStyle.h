#pragma once
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class HouseRoof : std::uint8_t { Flat, WaterTank, Hip, Machines, Spire };
DESCRIBE_ENUM(HouseRoof, Flat, WaterTank, Hip, Machines, Spire)

/// A kind of house: brick, plaster, stone, glass.
struct HouseStyle {
    int Windows = 1;                  // the wall pattern: the amount of Surface::Wall
    std::vector<Color> Walls, Bases;  // each house uses one of each; Bases: the ground floor
    Color Trim, RoofTone;
    HouseRoof Roof = HouseRoof::Flat;
    bool HasFireEscape = false;
    bool HasBalconies = false;
    std::vector<float> Steps{1};  // shares of the width, from the street upwards: towers get narrower
    DESCRIBED(HouseStyle)
};

struct ShopStyle {
    std::string Word;  // on its board, up to 10 letters
    Color Board, Letters;
    Color Awning, OtherAwning;  // stripes
    // In its window: 0 fruit, 1 books, 2 flowers, 3 cakes, 4 boxes, 5 mirrors, 6 lamps, 7 clothes, 8 guitars.
    int Goods = 0;
    std::string Thing;  // a template placed in front of it
    DESCRIBED(ShopStyle)
};
struct ShopStyles {
    std::vector<ShopStyle> Shops;
    DESCRIBED(ShopStyles)
};

}  // namespace game
