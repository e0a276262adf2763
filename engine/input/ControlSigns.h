#pragma once
#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/input/InputAction.h"

namespace engine {

/// What is printed on the player's keys and buttons, for windows that name them.
struct ControlSigns {
    /// Of the control bound to this action, on the gamepad if that was used last: "H" or "RB". Empty if there is none.
    static std::string Of(const InputAction& action, InputPart part = InputPart::Whole);
    /// Texts name controls by what they do: "{[NextHero]}" becomes "H", and "{[Move]}" "W A S D".
    static std::string Fill(std::string text);
    static Event<>& OnChanged();  // the keyboard has another layout

    /// Keys are bound by their place on an English keyboard; on a French one, 'W' has a "Z".
    using Layout = int (*)(char letter);  // the character on that key, small if it is a letter
    static std::string OfLetter(char letter, Layout layout);
};

}  // namespace engine
