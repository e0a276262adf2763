#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Single bits, so that a table can combine several.
enum class Rarity { None = 0, Common = 1, Uncommon = 2, Rare = 4, Epic = 8, Legendary = 16 };
DESCRIBE_ENUM(Rarity, None, Common, Uncommon, Rare, Epic, Legendary)

}  // namespace game
