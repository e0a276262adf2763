#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// The side of a thing on which the arrow stands that points at it.
enum class TutorialArrowPosition { Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight };
DESCRIBE_ENUM(TutorialArrowPosition, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight)

}  // namespace game
