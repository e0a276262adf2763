#pragma once
#include <array>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Gradient.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// How one number flies off a hit.
struct MessageViewSettings {
    Gradient textColor;  // over its life
    Gradient outlineColor;
    LocalizationId messageString;   // gets the number as "Param1"
    Vector2 lifetime{0};            // minimum and maximum, seconds
    Vector2 size{0};                // scale at sizeCurve's 0 and 1
    Vector2 rotation{0};            // degrees it has rolled by the end: minimum and maximum
    Vector2 moveOffsetSideways{0};  // minimum and maximum
    Vector2 moveOffsetUpwards{0};   // minimum and maximum
    std::array<Vector2, 2> moveHorizontalRotations{Vector2{0}, Vector2{0}};  // degrees round the vertical: two ranges
    AnimationCurve sizeCurve;                                                // over its life
    AnimationCurve moveCurve;                                                // over its life
    AnimationCurve rotateCurve;                                              // over its life

    DESCRIBED(MessageViewSettings)
};

}  // namespace game
