/*
 * Finds the icon for a resource by asking the configured entries in order, with a default when
 * none matches.
 */
#include "game/ui/common/ResourceIconSettings.h"

#include "game/metagame/core/IResource.h"

namespace game {

DESCRIBE(ResourceToSpriteConfig, resource, icon)
DESCRIBE(ResourceIconSettings, defaultIcon, ResourceViewConfigs)

const ResourceToSpriteConfig* ResourceIconSettings::GetConfig(const IResource& resource) const {
    for (const ResourceToSpriteConfig& config : ResourceViewConfigs) {
        // The first match wins, so order matters when entries overlap. Entries without a resource
        // are skipped.
        if (config.resource != nullptr && config.resource->IsMatch(resource)) return &config;
    }
    return nullptr;
}

SpriteAssetId ResourceIconSettings::GetIcon(const IResource& resource) const {
    const ResourceToSpriteConfig* config = GetConfig(resource);
    // The default stands in for a missing entry only; a matching entry's icon is returned as it
    // is.
    return config == nullptr ? defaultIcon : config->icon;
}

}  // namespace game
