#pragma once
#include "engine/base/Type.h"

namespace game {

/// Where an entry of a looped sequence comes.
enum class LoopType {
    FirstPassOnly = 0,
    RepeatOnly = 1,  // only in the repetitions after the first pass
    Any = 2,
};
DESCRIBE_ENUM(LoopType, FirstPassOnly, RepeatOnly, Any)

}  // namespace game
