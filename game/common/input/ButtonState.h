#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Single bits, so that a condition can combine several.
enum class ButtonState {
    None = 0,     // not touched yet
    Press = 1,    // has started
    Tap = 2,      // ended before it counted as a hold
    Hold = 4,     // held long enough
    Release = 8,  // has ended
};
DESCRIBE_ENUM(ButtonState, None, Press, Tap, Hold, Release)
constexpr ButtonState operator|(ButtonState a, ButtonState b) {
    return static_cast<ButtonState>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr ButtonState operator&(ButtonState a, ButtonState b) {
    return static_cast<ButtonState>(static_cast<int>(a) & static_cast<int>(b));
}

}  // namespace game
