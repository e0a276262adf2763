#pragma once
#include <string>

#include "engine/base/Color.h"

namespace game {
using namespace engine;

/// Puts style tags around a window's text.
struct StyledText {
    static std::string SetColor(const std::string& text, Color color);
    static std::string SetSize(const std::string& text, int size);
    static std::string Italic(const std::string& text) { return "<i>" + text + "</i>"; }
    static std::string Bold(const std::string& text) { return "<b>" + text + "</b>"; }
};

}  // namespace game
