#include "game/ui/widgets/StyledText.h"

#include <cstdio>

#include "engine/base/Math.h"

namespace game {

std::string StyledText::SetColor(const std::string& text, Color color) {
    auto byte = [](float part) { return static_cast<unsigned>(RoundHalfEven(Clamp01(part) * 255)); };
    char hex[8];
    std::snprintf(hex, sizeof(hex), "%02X%02X%02X", byte(color.R), byte(color.G), byte(color.B));
    return "<color=#" + std::string(hex) + ">" + text + "</color>";
}

std::string StyledText::SetSize(const std::string& text, int size) {
    return "<size=" + std::to_string(size) + ">" + text + "</size>";
}

}  // namespace game
