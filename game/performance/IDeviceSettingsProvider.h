#pragma once
#include <string>

#include "game/metagame/core/ApplicationStoreName.h"

namespace game {

/// Facts about this installation.
class IDeviceSettingsProvider {
public:
    virtual ~IDeviceSettingsProvider() = default;
    virtual std::string GetDeviceId() = 0;  // created once
    virtual ApplicationStoreName GetApplicationStore() = 0;
    virtual const std::string& GetDeviceLocaleCountryCode() = 0;   // "US"
    virtual const std::string& GetDeviceLocaleLanguageCode() = 0;  // "en"
};

}  // namespace game
