#pragma once
#include "engine/base/Type.h"

namespace game {

/// When an entry of a looped sequence comes up.
enum class LoopType {
    FirstPassOnly = 0,
    RepeatOnly = 1,  // only when the sequence repeats
    Any = 2,
};
DESCRIBE_ENUM(LoopType, FirstPassOnly, RepeatOnly, Any)

}  // namespace game
