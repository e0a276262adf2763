/*
 * Reads the game's data files from two places that act as one: the content folder, then the folder
 * of built files beside the program. The content folder is searched for once and remembered until
 * SetFolder replaces it. Read and Map take the first file that opens, so an authored file hides a
 * built one of the same path. Read copies a file into memory, while Map lets the system load its
 * pages on use.
 */
#include "engine/storage/Content.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/base/Errors.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

std::string s_folder;
std::string s_own;  // the program's own folder, whatever a test has set

// Starts at the program's folder, then at the working one, and climbs: from /game/build/bin it
// tries /game/build/bin/content, /game/build/content, /game/content and /content.
std::string FindFolder() {
    std::error_code ignored;
    for (fs::path from : {fs::read_symlink("/proc/self/exe", ignored).parent_path(), fs::current_path(ignored)}) {
        for (; !from.empty(); from = from.parent_path()) {
            if (fs::is_directory(from / "content", ignored)) return (from / "content").string();
            // The parent of the root is the root itself, so without this the climb would never
            // end.
            if (from == from.parent_path()) break;
        }
    }
    throw Error(
        "The folder \"content\" with the game's data is missing: it belongs beside the program, or above its folder");
}

}  // namespace

const std::string& Content::Folder() {
    // Both are set together, so they differ only after SetFolder; an empty folder set there starts
    // the search again.
    if (s_folder.empty()) s_folder = s_own = FindFolder();
    return s_folder;
}
void Content::SetFolder(std::string folder) { s_folder = std::move(folder); }
const std::string& Content::MadeFolder() {
    static const std::string none, made = [] {
        std::error_code ignored;
        return (fs::read_symlink("/proc/self/exe", ignored).parent_path() / "made").string();
    }();
    return Folder() == s_own ? made : none;
}

std::string Content::Read(std::string_view path) {
    // Opened at its end, so that tellg gives the size.
    std::ifstream file(fs::path(Folder()) / path, std::ios::binary | std::ios::ate);
    if (!file && !MadeFolder().empty()) file.open(fs::path(MadeFolder()) / path, std::ios::binary | std::ios::ate);
    const std::streamoff size = file ? static_cast<std::streamoff>(file.tellg()) : -1;
    if (size < 0) throw Error("content/" + std::string(path) + " can't be read");
    std::string text(static_cast<std::size_t>(size), '\0');
    file.seekg(0);
    file.read(text.data(), size);
    if (file.gcount() != size) throw Error("content/" + std::string(path) + " can't be read");
    return text;
}

FileBytes Content::Map(std::string_view path) {
    int file = open((fs::path(Folder()) / path).c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0 && !MadeFolder().empty()) file = open((fs::path(MadeFolder()) / path).c_str(), O_RDONLY | O_CLOEXEC);
    struct stat about {};
    void* data = MAP_FAILED;
    // mmap refuses a length of 0, so an empty file is an error here, whereas Read returns an empty
    // text.
    if (file >= 0 && fstat(file, &about) == 0 && about.st_size > 0) {
        // Private pages: writing to them needs no write access to the file and never changes it.
        data = mmap(nullptr, static_cast<std::size_t>(about.st_size), PROT_READ | PROT_WRITE, MAP_PRIVATE, file, 0);
    }
    // The mapping stays valid after its descriptor is closed.
    if (file >= 0) close(file);
    if (data == MAP_FAILED) throw Error("content/" + std::string(path) + " can't be read");
    const auto size = static_cast<std::size_t>(about.st_size);
    return {std::shared_ptr<std::byte[]>(static_cast<std::byte*>(data), [size](std::byte* at) { munmap(at, size); }),
            size};
}

bool Content::Exists(std::string_view path) {
    std::error_code ignored;
    return fs::is_regular_file(fs::path(Folder()) / path, ignored) ||
           (!MadeFolder().empty() && fs::is_regular_file(fs::path(MadeFolder()) / path, ignored));
}

std::vector<std::string> Content::Files(std::string_view folder, std::string_view ending) {
    std::vector<std::string> files;
    std::error_code ignored;
    for (const std::string& root : {Folder(), MadeFolder()}) {
        if (root.empty()) continue;
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(root) / folder, ignored)) {
            std::string path = entry.path().lexically_relative(root).generic_string();
            if (entry.is_regular_file(ignored) && path.ends_with(ending)) files.push_back(std::move(path));
        }
    }
    // Directories are listed in no particular order.
    std::sort(files.begin(), files.end());
    return files;
}

}  // namespace engine
