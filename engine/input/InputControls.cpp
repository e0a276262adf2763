#include "engine/input/InputControls.h"

#include <functional>
#include <unordered_map>

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"

namespace engine {
namespace {

struct Control {
    Vector2 Value{0};
    std::int64_t Written = -1;  // frame
    std::int64_t Pressed = -1;
    bool IsMovement = false;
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

const ResetHook s_reset{[] { All().clear(); }};

}  // namespace

void InputControls::Write(std::string_view path, Vector2 value) {
    auto found = All().find(path);
    if (found == All().end()) {
        found = All().emplace(path, Control{}).first;
        found->second.IsMovement = path.ends_with("delta");
    }
    Control& control = found->second;
    if (control.IsMovement) {
        control.Value = control.Written == Clock::Frame() ? control.Value + value : value;
    } else {
        if (value.x > 0.5f && control.Value.x <= 0.5f) control.Pressed = Clock::Frame();
        control.Value = value;
    }
    control.Written = Clock::Frame();
}

Vector2 InputControls::Read(std::string_view path) {
    auto found = All().find(path);
    if (found == All().end()) return Vector2{0};
    const Control& control = found->second;
    return control.IsMovement && control.Written != Clock::Frame() ? Vector2{0} : control.Value;
}

bool InputControls::WentDown(std::string_view path) {
    auto found = All().find(path);
    return found != All().end() && found->second.Pressed == Clock::Frame();
}

void InputControls::ReleaseAll() {
    for (auto& [path, control] : All()) control.Value = Vector2{0};
}

}  // namespace engine
