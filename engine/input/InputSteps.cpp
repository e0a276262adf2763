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

const std::string& PathOf(const std::string& name) {
    InputAction* action = InputAction::Find(name);
    if (action == nullptr) throw KeyNotFoundError("There is no input action \"" + name + "\"");
    if (action->Bindings.empty()) throw InvalidOperationError("Nothing is bound to the input action \"" + name + "\"");
    // A binding that takes a whole value, such as a stick, is as good for a button.
    for (const InputBinding& binding : action->Bindings) {
        if (binding.Part == InputPart::Whole) return binding.Path;
    }
    return action->Bindings.front().Path;
}

Task<> HoldFor(std::string path, Vector2 value, float seconds) {
    float end = Clock::RealTime() + seconds;
    do {  // written anew each frame: movements are over with their frame
        InputControls::Write(path, value);
        co_await EndOfFrame{};
    } while (Clock::RealTime() < end - 1e-4f);
    InputControls::Write(path, Vector2{0});
}

/// Holds a control of a device itself: "keyboard/m", "gamepad/south".
Task<> Key(ScriptArguments arguments) {
    co_await HoldFor(arguments.Text(0), {1, 0}, arguments.Number(1, 0.05f));
    co_await EndOfFrame{};  // else the next press would go on with this one
    co_await EndOfFrame{};
}
Task<> Press(ScriptArguments arguments) { return HoldFor(PathOf(arguments.Text(0)), {1, 0}, 0.05f); }
Task<> Hold(ScriptArguments arguments) { return HoldFor(PathOf(arguments.Text(0)), {1, 0}, arguments.Number(1)); }
Task<> Move(ScriptArguments arguments) {
    float seconds = arguments.Number(2);
    for (std::size_t i = 3; i < arguments.Count(); ++i) HoldFor(PathOf(arguments.Text(i)), {1, 0}, seconds).Forget();
    return HoldFor(PathOf("Move"), {arguments.Number(0), arguments.Number(1)}, seconds);
}

/// Spread over a quarter of a second, as a hand does it; in pixels of a mouse, of which the camera turns some degrees.
Task<> Look(ScriptArguments arguments) {
    constexpr int Frames = 15;
    std::string path = PathOf("Look");
    Vector2 part = Vector2{arguments.Number(0), arguments.Number(1)} / static_cast<float>(Frames);
    for (int i = 0; i < Frames; ++i) {
        InputControls::Write(path, part);
        co_await EndOfFrame{};
    }
}

const ScriptStep s_key{"key", "PATH [SECONDS]", "presses a key or button by its path, as keyboard/m or gamepad/south",
                       &Key};
const ScriptStep s_press{"press", "ACTION", "presses the button of an action once", &Press};
const ScriptStep s_hold{"hold", "ACTION SECONDS", "keeps the button of an action down", &Hold};
const ScriptStep s_move{"move", "X Y SECONDS [ACTION]…", "keeps the stick there, with these buttons down", &Move};
const ScriptStep s_look{"look", "X Y", "turns the camera by so many degrees", &Look};

}  // namespace
}  // namespace engine
