/*
 * Declares one provider behind two interfaces, so that the device id read through either of them
 * comes from the same GetDeviceId.
 */
#pragma once
#include <optional>

#include "engine/container/Implements.h"
#include "game/metagame/services/IDeviceIdProvider.h"
#include "game/performance/IDeviceSettingsProvider.h"

namespace game {

class DeviceSettingsProvider final : public Implements<IDeviceSettingsProvider, IDeviceIdProvider> {
public:
    std::string GetDeviceId() override;
    ApplicationStoreName GetApplicationStore() override;
    const std::string& GetDeviceLocaleCountryCode() override;
    const std::string& GetDeviceLocaleLanguageCode() override;
    std::string Get() override { return GetDeviceId(); }

private:
    // Empty until first asked for; the getters return references into these two fields.
    std::optional<std::string> _cachedCountryCode;
    std::optional<std::string> _cachedLanguageCode;
};

}  // namespace game
