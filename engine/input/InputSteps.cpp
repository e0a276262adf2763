// Steps of play scripts for the player's input.
#include <functional>

#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/input/PlayHand.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"

namespace engine {
namespace {

/// Does it at once, and in each frame until the time is over.
Task<> KeepDoing(std::function<void()> what, float seconds) {
    const double end = Clock::PreciseRealTime() + seconds;
    do {
        what();
        co_await EndOfFrame{};
    } while (Clock::PreciseRealTime() < end - 1e-4);
}
Task<> HoldFor(std::string action, float seconds) {
    co_await KeepDoing([&action] { PlayHand::Now().Hold(action, true); }, seconds);
    PlayHand::Now().Hold(action, false);
}

/// Holds a control of a device directly: "keyboard/m", "gamepad/south".
Task<> Key(ScriptArguments arguments) {
    const std::string path = arguments.Text(0);
    co_await KeepDoing([&path] { InputControls::Write(path, true); }, arguments.Number(1, 0.05f));
    InputControls::Write(path, false);
    co_await EndOfFrame{};  // or the next press would merge with this one
    co_await EndOfFrame{};
}
Task<> Press(ScriptArguments arguments) { return HoldFor(arguments.Text(0), 0.05f); }
Task<> Hold(ScriptArguments arguments) { return HoldFor(arguments.Text(0), arguments.Number(1)); }
Task<> Move(ScriptArguments arguments) {
    const Vector2 stick{arguments.Number(0), arguments.Number(1)};
    const float seconds = arguments.Number(2);
    for (std::size_t i = 3; i < arguments.Count(); ++i) HoldFor(arguments.Text(i), seconds).Forget();
    co_await KeepDoing([stick] { PlayHand::Now().Push(stick); }, seconds);
    PlayHand::Now().Push(Vector2{0});
}

/// Spread over a quarter of a second, like a hand's movement; in mouse pixels, which turn the camera by some degrees.
Task<> Look(ScriptArguments arguments) {
    constexpr int Frames = 15;
    const Vector2 part = Vector2{arguments.Number(0), arguments.Number(1)} / static_cast<float>(Frames);
    for (int i = 0; i < Frames; ++i) {
        PlayHand::Now().Turn(part);
        co_await EndOfFrame{};
    }
}

Task<> TakeGamepad(ScriptArguments) {
    InputAction::PlayByGamepad(true);
    co_return;
}
const ScriptStep s_gamepad{"gamepad", "", "the player uses only a gamepad from now on", &TakeGamepad};
const ScriptStep s_key{"key", "PATH [SECONDS]",
                       "presses a key or button by its path, such as keyboard/m or gamepad/south", &Key};
const ScriptStep s_press{"press", "ACTION", "presses an action's button once", &Press};
const ScriptStep s_hold{"hold", "ACTION SECONDS", "holds an action's button down", &Hold};
const ScriptStep s_move{"move", "X Y SECONDS [ACTION]…", "holds the stick there, with these buttons down", &Move};
const ScriptStep s_look{"look", "X Y", "moves the mouse by this many pixels; 9 turn the camera by a degree", &Look};

}  // namespace
}  // namespace engine
