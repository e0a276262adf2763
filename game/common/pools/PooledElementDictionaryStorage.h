#pragma once
#include <string>
#include <vector>

#include "game/common/pools/AbstractPoolableElement.h"

namespace game {

/// The pools that exist from the start, except those for effects.
struct PooledElementDictionaryStorage {
    struct PooledElementContainer {
        std::string tag;
        float cleanDelay = 5;  // seconds until an unused pool frees everything; 0: never
        int prewarmAmount = 0;
        std::vector<const AbstractPoolableElement*> prefabs;
        DESCRIBED(PooledElementContainer)
    };
    std::vector<PooledElementContainer> list;

    bool TryGetKey(const AbstractPoolableElement* element, std::string& key) const;
    std::string AddElement(const AbstractPoolableElement* element);  // in its own pool

    DESCRIBED(PooledElementDictionaryStorage)
};

}  // namespace game
