#pragma once
#include <string>
#include <string_view>

namespace engine {

/// "  name ARGUMENTS          what it does" for lists of steps and queries.
std::string HelpLine(std::string_view use, std::string_view help);

}  // namespace engine
