// The player's hands in play scripts.
#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"

namespace engine {
namespace {

const InputAction& Action(const std::string& name) {
    const InputAction* action = InputAction::Find(name);
    if (action == nullptr) throw KeyNotFoundError("There is no input action \"" + name + "\"");
    return *action;
}

template <class Write> Task<> WriteFor(Write write, Vector2 value, float seconds) {
    float end = Clock::RealTime() + seconds;
    do {  // written anew each frame: movements are over with their frame
        write(value);
        co_await EndOfFrame{};
    } while (Clock::RealTime() < end - 1e-4f);
    write(Vector2{0});
}
Task<> HoldFor(const std::string& action, Vector2 value, float seconds) {
    return WriteFor([of = &Action(action)](Vector2 now) { of->Play(now); }, value, seconds);
}

/// Holds a control of a device itself: "keyboard/m", "gamepad/south".
Task<> Key(ScriptArguments arguments) {
    const auto write = [path = arguments.Text(0)](Vector2 now) { InputControls::Write(path, now); };
    co_await WriteFor(write, {1, 0}, arguments.Number(1, 0.05f));
    co_await EndOfFrame{};  // else the next press would go on with this one
    co_await EndOfFrame{};
}
Task<> Press(ScriptArguments arguments) { return HoldFor(arguments.Text(0), {1, 0}, 0.05f); }
Task<> Hold(ScriptArguments arguments) { return HoldFor(arguments.Text(0), {1, 0}, arguments.Number(1)); }
Task<> Move(ScriptArguments arguments) {
    float seconds = arguments.Number(2);
    for (std::size_t i = 3; i < arguments.Count(); ++i) HoldFor(arguments.Text(i), {1, 0}, seconds).Forget();
    return HoldFor("Move", {arguments.Number(0), arguments.Number(1)}, seconds);
}

/// Spread over a quarter of a second, as a hand does it; in pixels of a mouse, of which the camera turns some degrees.
Task<> Look(ScriptArguments arguments) {
    constexpr int Frames = 15;
    const InputAction& look = Action("Look");
    Vector2 part = Vector2{arguments.Number(0), arguments.Number(1)} / static_cast<float>(Frames);
    for (int i = 0; i < Frames; ++i) {
        look.Play(part);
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
