#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Flags.
enum class SearchDirection { Forward = 1, Backward = 2, Left = 4, Right = 8 };
DESCRIBE_ENUM(SearchDirection, Forward, Backward, Left, Right)

}  // namespace game
