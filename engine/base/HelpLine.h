#pragma once
#include <string>
#include <string_view>

namespace engine {

/// "  name ARGUMENTS          description", for lists of steps and queries.
std::string HelpLine(std::string_view use, std::string_view help);

}  // namespace engine
