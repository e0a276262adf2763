/*
 * Replaces a file so that its name leads to either the old text or the new one, never to a part.
 * ReplaceFile writes a new file beside it, waits until that is on the disk, and only then renames
 * it. KeepAs gives a file a second name, under which a caller can keep the version about to be
 * replaced.
 */
#include "engine/storage/WholeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "engine/base/Errors.h"

namespace engine {
namespace {

class OpenFile {
public:
    OpenFile(const std::string& path, int flags) : _path(path), _file(open(path.c_str(), flags | O_CLOEXEC, 0644)) {
        if (_file < 0) Fail();
    }
    ~OpenFile() {
        if (_file >= 0) close(_file);
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    void Write(std::string_view text) {
        while (!text.empty()) {
            // write may take only a part, so the rest goes in the next round.
            ssize_t written = write(_file, text.data(), text.size());
            if (written < 0 && errno == EINTR) continue;
            if (written <= 0) Fail();
            text.remove_prefix(static_cast<std::size_t>(written));
        }
    }
    void Synchronise() {
        if (fsync(_file) != 0) Fail();
    }
    void Close() {
        int file = _file;
        // Forgotten before closing, so that the destructor can't close the number again after it
        // has passed to another file.
        _file = -1;
        if (close(file) != 0) Fail();
    }

private:
    [[noreturn]] void Fail() const { throw Error("Can't write " + _path + ": " + std::strerror(errno)); }
    const std::string& _path;
    int _file;
};

}  // namespace

void ReplaceFile(const std::string& path, std::string_view text) {
    std::string fresh = path + ".new";
    try {
        OpenFile file(fresh, O_CREAT | O_TRUNC | O_WRONLY);
        file.Write(text);
        file.Synchronise();  // otherwise the new name could reach the disk before the new text
        file.Close();
    } catch (...) {
        unlink(fresh.c_str());
        throw;
    }
    if (std::rename(fresh.c_str(), path.c_str()) != 0) {
        throw Error("Can't replace " + path + ": " + std::strerror(errno));
    }
    std::string folder = std::filesystem::path(path).parent_path().string();
    if (folder.empty()) folder = ".";
    // The new name is an entry in the folder, which has to reach the disk as well.
    int opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (opened < 0) return;
    fsync(opened);  // some file systems can't; the text is safe either way
    close(opened);
}

bool KeepAs(const std::string& path, const std::string& second) {
    // link fails if the name is taken.
    unlink(second.c_str());
    // Both names share one file; the second keeps its text only because ReplaceFile puts a new
    // file in place and never writes into the old one.
    if (link(path.c_str(), second.c_str()) == 0) return true;
    std::error_code error;  // some file systems don't support hard links
    return std::filesystem::copy_file(path, second, std::filesystem::copy_options::overwrite_existing, error);
}

}  // namespace engine
