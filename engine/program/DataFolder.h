#pragma once
#include <string>
#include <string_view>

namespace engine {

/// The folder of one player's preferences, saved game and log. Only one running game can use it at a time.
class DataFolder {
public:
    /// Creates it if necessary. Throws if it isn't writable, or if another running game uses it.
    explicit DataFolder(std::string path);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    const std::string& Path() const { return _path; }
    std::string File(std::string_view name) const { return _path + "/" + std::string(name); }

    static std::string OfUser();  // the usual place
    static std::string Fresh();   // a new one, for scripts

private:
    std::string _path;
    int _lock = -1;
};

}  // namespace engine
