#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Puts a new file in place of an old one. Whatever happens meanwhile, the file holds all of the old text or all of the
/// new one. An error says why it couldn't be written; then the old one is still there.
void ReplaceFile(const std::string& path, std::string_view text);

/// A second name for a file as it is now, in place of what had that name. Replacing the file leaves the second name
/// with the old text. False when the file system can't.
bool KeepAs(const std::string& path, const std::string& second);

}  // namespace engine
