#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// One bit for each place on the body where something can be worn.
enum class CustomizationItemType {
    None = 0,
    Neck = 1,
    Hair = 2,
    Head = 4,
    Torso = 8,
    Hands = 16,
    Legs = 32,
    Feet = 64,
    LowerPartFace = 128,
    Suit = 256,
};
DESCRIBE_ENUM(CustomizationItemType, None, Neck, Hair, Head, Torso, Hands, Legs, Feet, LowerPartFace, Suit)

}  // namespace game
