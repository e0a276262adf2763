#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class SeatType { Low, Default };
DESCRIBE_ENUM(SeatType, Low, Default)

}  // namespace game
