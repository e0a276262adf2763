#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class OutpostStatus {
    Free = 1,         // the player holds it
    UnderAttack = 2,  // shown on the map
    Captured = 3,     // enemies hold it
};
DESCRIBE_ENUM(OutpostStatus, Free, UnderAttack, Captured)

}  // namespace game
