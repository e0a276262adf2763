/*
 * Maps each configuration's type to an untyped pointer, which the header's typed Get casts back
 * using the same key.
 */
#include "game/common/configs/ConfigProviderService.h"

#include "engine/base/Errors.h"

namespace game {

ConfigProviderService::ConfigProviderService(const std::vector<ConfigEntry>& configs) {
    for (const ConfigEntry& entry : configs) {
        // Checked first because the assignment below would silently replace the earlier entry.
        if (_configs.Contains(entry.Type)) {
            throw ArgumentError("There are two configurations of type " + NameOf(entry.Type));
        }
        _configs[entry.Type] = entry.Config;
    }
}

void* ConfigProviderService::Get(ServiceKey type) {
    void** config = _configs.Find(type);
    return config == nullptr ? nullptr : *config;
}

}  // namespace game
