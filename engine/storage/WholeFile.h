#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Replaces a file. Whatever happens meanwhile, it contains either all of the old text or all of the new one. Throws
/// the reason if it can't be written; then the old file is still there.
void ReplaceFile(const std::string& path, std::string_view text);

/// Gives the file as it is now a second name, replacing any file of that name. Replacing the file later leaves the old
/// text under the second name. False if the file system can't do it.
bool KeepAs(const std::string& path, const std::string& second);

}  // namespace engine
