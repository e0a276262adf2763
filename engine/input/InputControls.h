#pragma once
#include <string>
#include <string_view>

#include "engine/base/Vector.h"

namespace engine {

enum class InputDevice { Keyboard, Gamepad, Finger };  // the mouse belongs to the keyboard

/// The state of everything that can be pressed or pushed, by path: "keyboard/w", "mouse/left", "mouse/delta",
/// "gamepad/south", "gamepad/leftStick", "screen/…" for controls in windows. Hardware, windows and scripts all write to
/// it; a control is created when first used. A path ending in "delta" is a movement: values written in one frame add
/// up, and it is zero again in the next.
struct InputControls {
    static void Write(std::string_view path, Vector2 value);
    static void Write(std::string_view path, float value) { Write(path, Vector2{value, 0}); }
    static void Flick(std::string_view path, Vector2 value);  // for one frame: then a stick springs back
    static Vector2 Read(std::string_view path);
    static bool IsPressed(std::string_view path) { return Read(path).x > 0.5f; }
    static bool WentDown(std::string_view path);  // in this frame
    /// Everything counts as released until it is pressed again.
    static void ReleaseAll();

    /// The device the player used last, for hints that name a key.
    static InputDevice Device();
    static void SetDevice(InputDevice device);
};

}  // namespace engine
