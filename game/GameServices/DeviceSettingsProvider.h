#pragma once
#include <optional>

#include "engine/container/Implements.h"
#include "game/GameServices/IDeviceSettingsProvider.h"
#include "game/Velmora/Common/Metagame/Services/IDeviceIdProvider.h"

namespace game {

class DeviceSettingsProvider final : public Implements<IDeviceSettingsProvider, IDeviceIdProvider> {
public:
    std::string GetDeviceId() override;
    ApplicationStoreName GetApplicationStore() override;
    const std::string& GetDeviceLocaleCountryCode() override;
    const std::string& GetDeviceLocaleLanguageCode() override;
    std::string Get() override { return GetDeviceId(); }

private:
    std::optional<std::string> _cachedCountryCode;
    std::optional<std::string> _cachedLanguageCode;
};

}  // namespace game
