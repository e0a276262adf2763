#include "engine/input/ControlSigns.h"

#include <SDL.h>

#include <array>
#include <cctype>
#include <utility>

#include "engine/input/InputControls.h"
#include "engine/loop/FrameLoop.h"
#include "engine/text/Localisation.h"

namespace engine {
namespace {

const ResetHook s_reset{[] { ControlSigns::OnChanged().Clear(); }};

constexpr const char* Joint = "\u00A0";  // a no-break space

int OnThisKeyboard(char letter) {
    return SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(SDL_SCANCODE_A + letter - 'A'));
}

std::string SignOf(std::string_view path) {
    using Sign = std::pair<std::string_view, std::string_view>;
    static constexpr std::array Signs = {
        Sign{"gamepad/south", "A"},
        Sign{"gamepad/east", "B"},
        Sign{"gamepad/west", "X"},
        Sign{"gamepad/north", "Y"},
        Sign{"gamepad/up", "↑"},
        Sign{"gamepad/down", "↓"},
        Sign{"gamepad/left", "←"},
        Sign{"gamepad/right", "→"},
        Sign{"gamepad/leftShoulder", "LB"},
        Sign{"gamepad/rightShoulder", "RB"},
        Sign{"gamepad/leftTrigger", "LT"},
        Sign{"gamepad/rightTrigger", "RT"},
        Sign{"gamepad/leftStickPress", "L3"},
        Sign{"gamepad/rightStickPress", "R3"},
        Sign{"gamepad/start", "Start"},
        Sign{"gamepad/select", "Select"},
        Sign{"gamepad/leftStick", "L"},
        Sign{"gamepad/rightStick", "R"},
        Sign{"mouse/left", "Keys/LeftButton"},
        Sign{"mouse/right", "Keys/RightButton"},
        Sign{"keyboard/return", "Keys/Enter"},
        Sign{"keyboard/escape", "Keys/Escape"},
        Sign{"keyboard/space", "Keys/Space"},
        Sign{"keyboard/leftshift", "Keys/Shift"},
        Sign{"keyboard/leftalt", "Alt"},
        Sign{"keyboard/up", "↑"},
        Sign{"keyboard/down", "↓"},
        Sign{"keyboard/left", "←"},
        Sign{"keyboard/right", "→"},
    };
    for (const auto& [control, sign] : Signs) {
        if (control == path) return sign.starts_with("Keys/") ? Localisation::Translate(sign) : std::string(sign);
    }
    std::string sign(path.substr(path.find('/') + 1));
    if (!sign.empty()) sign[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(sign[0])));
    const bool isLetter = sign.size() == 1 && sign[0] >= 'A' && sign[0] <= 'Z';
    return isLetter ? ControlSigns::OfLetter(sign[0], &OnThisKeyboard) : sign;
}

/// All four if each direction has its own key, on one line.
std::string SignsOf(const InputAction& action) {
    std::string signs = ControlSigns::Of(action);
    if (!signs.empty()) return signs;
    for (const InputPart part : {InputPart::Up, InputPart::Left, InputPart::Down, InputPart::Right}) {
        signs += (signs.empty() ? "" : Joint) + ControlSigns::Of(action, part);
    }
    return signs;
}

}  // namespace

std::string ControlSigns::Of(const InputAction& action, InputPart part) {
    const bool isGamepad = InputControls::Device() == InputDevice::Gamepad;
    for (const InputBinding& binding : action.Bindings) {
        const std::string_view path = binding.Path;
        if (path.starts_with("screen/") || path.starts_with("gamepad/") != isGamepad) continue;
        if (binding.Part == InputPart::Whole || binding.Part == part) return SignOf(path);
    }
    return "";
}

std::string ControlSigns::Fill(std::string text) {
    for (std::size_t at = 0; (at = text.find("{[", at)) != std::string::npos; ++at) {
        const std::size_t end = text.find("]}", at);
        if (end == std::string::npos) break;
        const InputAction* action = InputAction::Find(std::string_view(text).substr(at + 2, end - at - 2));
        if (action == nullptr) continue;
        text.replace(at, end + 2 - at, SignsOf(*action));
        if (at > 0 && text[at - 1] == ' ') text.replace(at - 1, 1, Joint);  // a letter alone on a line looks lost
    }
    return text;
}

Event<>& ControlSigns::OnChanged() {
    static auto& event = *new Event<>;
    return event;
}

/// Keyboards for other alphabets have the English letters, too. A alone tells them apart: a Hebrew W has "'" on it.
std::string ControlSigns::OfLetter(char letter, Layout layout) {
    const int first = layout('A');
    const bool isLatin = first >= 'a' && first <= 'z';
    if (!isLatin) return std::string(1, letter);
    const int sign = layout(letter);
    const bool isAccented = sign >= 0xE0 && sign <= 0xFE && sign != 0xF7;  // "é", but not "÷"
    return SDL_GetKeyName(isAccented ? sign - 0x20 : sign);                // keys have capitals printed on them
}

}  // namespace engine
