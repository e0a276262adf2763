#pragma once
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct FileBytes {
    std::shared_ptr<std::byte[]> Data;  // what is written into it stays in memory
    std::size_t Size = 0;
};

/// The folder of authored data that comes with the program; read only.
struct Content {
    /// Found beside the working folder or the program; an error when there is none.
    static const std::string& Folder();
    static void SetFolder(std::string folder);  // for tests
    /// What the build made of descriptions; it stands in "made" beside the program, and is found as if it lay in the
    /// folder itself. Not while a test has set another one.
    static const std::string& MadeFolder();
    static std::string Read(std::string_view path);  // "config/GameConfig.json"
    static FileBytes Map(std::string_view path);     // for large files: read where it is touched, when it is
    static bool Exists(std::string_view path);
    /// Paths of all files below a folder, in alphabetical order.
    static std::vector<std::string> Files(std::string_view folder, std::string_view ending = "");
};

}  // namespace engine
