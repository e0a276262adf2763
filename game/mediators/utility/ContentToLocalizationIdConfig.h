/*
 * Holds the name ids of resources and weapons: resources in a list searched by the type of a
 * sample object, weapons in a map keyed by their id.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class IResource;

struct ResourceLocalization {
    std::shared_ptr<IResource> resource;  // only its kind matters
    LocalizationId name;

    DESCRIBED(ResourceLocalization)
};
struct ContentToLocalizationIdConfig {
    std::vector<ResourceLocalization> ResourceLocalizationSet;
    OrderedMap<WeaponId, LocalizationId> WeaponLocalizationSet;

    DESCRIBED(ContentToLocalizationIdConfig)
};

}  // namespace game
