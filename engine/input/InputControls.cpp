#include "engine/input/InputControls.h"

#include <cstdint>
#include <functional>
#include <unordered_map>

#include "engine/loop/FrameLoop.h"

namespace engine {
namespace {

/// Counts frames as seen by the player: input written after a frame is over, as scripts do, belongs to the next one.
std::int64_t s_moment = 0;

struct Control {
    Vector2 Value{0};
    std::int64_t Written = -1;  // moment
    std::int64_t Pressed = -1;
    bool IsMovement = false, SpringsBack = false;
};
struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
};
using Controls = std::unordered_map<std::string, Control, Hash, std::equal_to<>>;
Controls& All() {
    static auto& controls = *new Controls;
    return controls;
}

InputDevice s_device = InputDevice::Keyboard;

const FrameHook s_turn{FramePhase::EndOfFrame, [] { ++s_moment; }};
const ResetHook s_reset{[] {
    All().clear();
    s_device = InputDevice::Keyboard;
}};

}  // namespace

void InputControls::Write(std::string_view path, Vector2 value) {
    if (value != Vector2{0}) {
        if (path.starts_with("keyboard/") || path.starts_with("mouse/")) s_device = InputDevice::Keyboard;
        if (path.starts_with("gamepad/")) s_device = InputDevice::Gamepad;
    }
    auto found = All().find(path);
    if (found == All().end()) {
        found = All().emplace(path, Control{}).first;
        found->second.IsMovement = path.ends_with("delta");
    }
    Control& control = found->second;
    if (control.IsMovement) {
        control.Value = control.Written == s_moment ? control.Value + value : value;
    } else {
        if (value.x > 0.5f && control.Value.x <= 0.5f) control.Pressed = s_moment;
        control.Value = value;
    }
    control.Written = s_moment;
    control.SpringsBack = false;
}
void InputControls::Flick(std::string_view path, Vector2 value) {
    Write(path, value);
    All().find(path)->second.SpringsBack = true;
}

Vector2 InputControls::Read(std::string_view path) {
    auto found = All().find(path);
    if (found == All().end()) return Vector2{0};
    const Control& control = found->second;
    const bool isBrief = control.IsMovement || control.SpringsBack;
    return isBrief && control.Written != s_moment ? Vector2{0} : control.Value;
}

bool InputControls::WentDown(std::string_view path) {
    auto found = All().find(path);
    return found != All().end() && found->second.Pressed == s_moment;
}

void InputControls::ReleaseAll() {
    for (auto& [path, control] : All()) control.Value = Vector2{0};
}

InputDevice InputControls::Device() { return s_device; }
void InputControls::SetDevice(InputDevice device) { s_device = device; }

}  // namespace engine
