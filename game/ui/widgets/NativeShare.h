#pragma once
#include <string>
#include <vector>

namespace game {

/// Something to share with other apps on the device. None of our platforms supports that yet.
class NativeShare {
public:
    NativeShare& SetSubject(std::string subject);
    NativeShare& SetText(std::string text);
    NativeShare& SetTitle(std::string title);                                // of the list of apps to choose from
    NativeShare& SetTarget(std::string packageName, std::string className);  // the only app that gets it
    NativeShare& AddFile(const std::string& path, std::string mime = {});
    void Share() const;
    static bool TargetExists(const std::string& packageName, const std::string& className);

private:
    std::string _subject, _text, _title;
    std::string _targetPackage, _targetClass;
    std::vector<std::string> _files, _mimes;
};

}  // namespace game
