#pragma once
#include <string>
#include <vector>

namespace game {

/// Something to be shared with other programs of the device. None of our platforms offers that yet.
class NativeShare {
public:
    NativeShare& SetSubject(std::string subject);
    NativeShare& SetText(std::string text);
    NativeShare& AddFile(const std::string& path);
    void Share() const;

private:
    std::string _subject, _text;
    std::vector<std::string> _files;
};

}  // namespace game
