#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// On which side of its target the arrow is.
enum class TutorialArrowPosition { Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight };
DESCRIBE_ENUM(TutorialArrowPosition, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight)

}  // namespace game
