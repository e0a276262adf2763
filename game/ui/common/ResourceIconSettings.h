/*
 * Declares the lookup from a resource to its icon's asset id. Callers can depend on the interface
 * alone, while the settings behind it hold the list of entries and a default.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class IResource;

class IResourceIconConfiguration {
public:
    virtual ~IResourceIconConfiguration() = default;
    virtual SpriteAssetId GetIcon(const IResource& resource) const = 0;
};

struct ResourceToSpriteConfig {
    std::shared_ptr<IResource> resource;  // the resource it is for; its amount doesn't matter
    SpriteAssetId icon;

    DESCRIBED(ResourceToSpriteConfig)
};
struct ResourceIconSettings : IResourceIconConfiguration {
    using Implemented = InterfaceList<IResourceIconConfiguration>;
    SpriteAssetId GetIcon(const IResource& resource) const override;
    // The result points into ResourceViewConfigs, so it is valid only until that list changes.
    const ResourceToSpriteConfig* GetConfig(const IResource& resource) const;  // nullptr: none

    SpriteAssetId defaultIcon;
    // Searched from the front, so put a narrower entry before a broader one.
    std::vector<ResourceToSpriteConfig> ResourceViewConfigs;

    DESCRIBED(ResourceIconSettings)
};

}  // namespace game
