#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Puts a new file in place of an old one. Whatever happens meanwhile, the file holds all of the old text or all of the
/// new one. An error says why it couldn't be written; then the old one is still there.
void ReplaceFile(const std::string& path, std::string_view text);

}  // namespace engine
