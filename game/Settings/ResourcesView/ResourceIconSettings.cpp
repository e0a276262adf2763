/*
 * Describes the resource icon settings and finds the icon of a resource. The entries are tried in
 * list order, so the first match wins and a later duplicate has no effect.
 */
#include "game/Settings/ResourcesView/ResourceIconSettings.h"

#include "game/Velmora/Common/Metagame/Core/IResource.h"

namespace game {

DESCRIBE(ResourceToSpriteConfig, resource, icon)
DESCRIBE(ResourceIconSettings, defaultIcon, ResourceViewConfigs)

SpriteAssetId ResourceIconSettings::GetIcon(const IResource& resource) const {
    for (const ResourceToSpriteConfig& config : ResourceViewConfigs) {
        // An entry may have no resource set; the null check has to come before IsMatch.
        if (config.resource != nullptr && config.resource->IsMatch(resource)) return config.icon;
    }
    return defaultIcon;
}

}  // namespace game
