#include "game/ui/common/ResourceIconSettings.h"

#include "game/metagame/core/IResource.h"

namespace game {

DESCRIBE(ResourceToSpriteConfig, resource, icon)
DESCRIBE(ResourceIconSettings, defaultIcon, ResourceViewConfigs)

SpriteAssetId ResourceIconSettings::GetIcon(const IResource& resource) const {
    for (const ResourceToSpriteConfig& config : ResourceViewConfigs) {
        if (config.resource != nullptr && config.resource->IsMatch(resource)) return config.icon;
    }
    return defaultIcon;
}

}  // namespace game
