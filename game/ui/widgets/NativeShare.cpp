#include "game/ui/widgets/NativeShare.h"

#include <filesystem>

#include "game/common/log/DevLogs.h"

namespace game {

NativeShare& NativeShare::SetSubject(std::string subject) {
    _subject = std::move(subject);
    return *this;
}
NativeShare& NativeShare::SetText(std::string text) {
    _text = std::move(text);
    return *this;
}
NativeShare& NativeShare::SetTitle(std::string title) {
    _title = std::move(title);
    return *this;
}
NativeShare& NativeShare::SetTarget(std::string packageName, std::string className) {
    _targetPackage = std::move(packageName);
    _targetClass = std::move(className);
    return *this;
}
bool NativeShare::TargetExists(const std::string&, const std::string&) { return true; }

NativeShare& NativeShare::AddFile(const std::string& path, std::string mime) {
    std::error_code ignored;
    if (std::filesystem::exists(path, ignored)) {
        _files.push_back(path);
        _mimes.push_back(std::move(mime));
    } else {
        DevLogs::LogError("File does not exist at path or permission denied: " + path);
    }
    return *this;
}

void NativeShare::Share() const {
    if (_files.empty() && _subject.empty() && _text.empty()) {
        if (auto warning = DevLogs::Warning()) warning.Log("Share Error: attempting to share nothing!");
    } else if (auto info = DevLogs::Info()) {
        info.Log("No sharing set up for this platform.");
    }
}

}  // namespace game
