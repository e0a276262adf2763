#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "engine/ui/Sprite.h"

namespace game {
using namespace engine;

class IContent;

struct ResourceViewConfig {
    std::shared_ptr<IContent> content;  // the content it is for
    Sprite icon;

    DESCRIBED(ResourceViewConfig)
};
struct ResourcesViewSettings {
    Sprite defaultIcon;
    std::vector<ResourceViewConfig> ResourceViewConfigs;

    const ResourceViewConfig* GetConfig(const IContent& content) const;  // nullptr: none
    Sprite GetIcon(const IContent& content) const;

    DESCRIBED(ResourcesViewSettings)
};

}  // namespace game
