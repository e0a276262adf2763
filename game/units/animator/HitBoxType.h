#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class HitBoxType { Chest, Head, LeftHand, LeftArm, LeftFoot, RightHand, RightArm, RightFoot };
DESCRIBE_ENUM(HitBoxType, Chest, Head, LeftHand, LeftArm, LeftFoot, RightHand, RightArm, RightFoot)
enum class HitSide { Default, Front, Back, Left, Right };
DESCRIBE_ENUM(HitSide, Default, Front, Back, Left, Right)

}  // namespace game
