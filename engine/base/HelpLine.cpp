#include "engine/base/HelpLine.h"

#include <algorithm>

namespace engine {

std::string HelpLine(std::string_view use, std::string_view help) {
    constexpr std::size_t Width = 44;
    std::string line = "  " + std::string(use);
    // A letter takes one column, even if it has several bytes.
    const auto places = std::count_if(line.begin(), line.end(), [](char c) { return (c & 0xC0) != 0x80; });
    if (!help.empty()) {
        line.append(
            std::max<std::size_t>(Width, static_cast<std::size_t>(places) + 2) - static_cast<std::size_t>(places), ' ');
        line += help;
    }
    return line + "\n";
}

}  // namespace engine
