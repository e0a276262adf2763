/*
 * Picks the sprite for a piece of content from a list of configured entries, falling back to a
 * default.
 */
#include "game/ui/common/ResourcesViewSettings.h"

#include "game/metagame/core/IContent.h"

namespace game {

DESCRIBE(ResourceViewConfig, content, icon)
DESCRIBE(ResourcesViewSettings, defaultIcon, ResourceViewConfigs)

const ResourceViewConfig* ResourcesViewSettings::GetConfig(const IContent& content) const {
    for (const ResourceViewConfig& config : ResourceViewConfigs) {
        // Entries without content are skipped, and the first match ends the search. The pointer is
        // into the list, so changing the list can invalidate it.
        if (config.content != nullptr && config.content->IsMatch(content)) return &config;
    }
    return nullptr;
}

Sprite ResourcesViewSettings::GetIcon(const IContent& content) const {
    const ResourceViewConfig* config = GetConfig(content);
    return config == nullptr ? defaultIcon : config->icon;
}

}  // namespace game
