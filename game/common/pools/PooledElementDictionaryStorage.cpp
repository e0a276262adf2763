/*
 * Finds the tag of the pool a template belongs to by searching the list of containers, and adds
 * containers for single templates.
 */
#include "game/common/pools/PooledElementDictionaryStorage.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

namespace game {

// Compares addresses, so a copy of a template isn't found. If several containers list the
// template, the first one wins.
bool PooledElementDictionaryStorage::TryGetKey(const AbstractPoolableElement* element, std::string& key) const {
    for (const PooledElementContainer& container : list) {
        const auto& prefabs = container.prefabs;
        if (std::find(prefabs.begin(), prefabs.end(), element) == prefabs.end()) continue;
        key = container.tag;
        return true;
    }
    key.clear();
    return false;
}

// Doesn't look for an existing entry. The new one keeps the defaults: freed after 5 unused
// seconds, nothing prewarmed.
std::string PooledElementDictionaryStorage::AddElement(const AbstractPoolableElement* element) {
    PooledElementContainer& container = list.emplace_back();
    container.tag = element->Object().Name();
    container.prefabs.push_back(element);
    return container.tag;
}

DESCRIBE(PooledElementDictionaryStorage::PooledElementContainer, tag, cleanDelay, prewarmAmount, prefabs)
DESCRIBE(PooledElementDictionaryStorage, list)

}  // namespace game
