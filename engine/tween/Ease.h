#pragma once
#include <cstdint>

#include "engine/base/Type.h"

namespace engine {

/// How a movement speeds up and slows down.
enum class Ease : std::uint8_t {
    OutQuad,  // the game's default
    Linear,
    InQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuint,
    OutQuint,
    InSine,
    OutSine,
    InOutSine,
    InCirc,
    OutCirc,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    OutElastic,
};
DESCRIBE_ENUM(Ease, OutQuad, Linear, InQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuint, OutQuint, InSine,
              OutSine, InOutSine, InCirc, OutCirc, InBack, OutBack, InOutBack, InBounce, OutBounce, OutElastic)

float Eased(Ease ease, float t);  // 0..1, exact at both ends

}  // namespace engine
