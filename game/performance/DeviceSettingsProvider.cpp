/*
 * Supplies the device id, the store and the locale codes of this installation. The id is read from
 * the preferences and created on first use, while each locale code is asked for once and then kept
 * in its own cache.
 */
#include "game/performance/DeviceSettingsProvider.h"

#include "engine/base/Guid.h"
#include "engine/program/Application.h"
#include "engine/storage/Preferences.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"

namespace game {

BINDING(DeviceSettingsProvider) { builder.BindInterfacesTo<DeviceSettingsProvider>(); }

namespace {

constexpr const char* PrefsDeviceIdentityKey = "DeviceId";

// Blank answers are replaced by the fallback: "  " becomes "US" for the country. Other answers are
// kept as they came, without trimming.
const std::string& Cached(std::optional<std::string>& cache, std::string (*ask)(), const char* unknown) {
    if (!cache) {
        std::string code = ask();
        cache = code.find_first_not_of(" \t\r\n") == std::string::npos ? unknown : code;
    }
    return *cache;
}

}  // namespace

std::string DeviceSettingsProvider::GetDeviceId() {
    std::string id = Preferences::GetEncodedText(PrefsDeviceIdentityKey).value_or("");
    // A stored but empty text counts as missing and leads to a new id.
    if (!id.empty()) return id;
    if (auto info = DevLogs::Info()) {
        info.Log(
            "Player prefs and storage are empty. This is a new installation. Generate device identity and store it.");
    }
    id = Guid::New().ToText();
    // Stored before it is returned, so that later calls find the same id.
    Preferences::SetEncodedText(PrefsDeviceIdentityKey, id);
    return id;
}

ApplicationStoreName DeviceSettingsProvider::GetApplicationStore() {
#ifdef __APPLE__
    return ApplicationStoreName::Apple;
#else
    return ApplicationStoreName::Google;
#endif
}

const std::string& DeviceSettingsProvider::GetDeviceLocaleCountryCode() {
    return Cached(_cachedCountryCode, &Application::Country, "US");
}
const std::string& DeviceSettingsProvider::GetDeviceLocaleLanguageCode() {
    return Cached(_cachedLanguageCode, &Application::Language, "en");
}

}  // namespace game
