#pragma once
#include <string>
#include <vector>

#include "game/common/pools/AbstractPoolableElement.h"

namespace game {

/// The pools that there are from the start, but for those of effects.
struct PooledElementDictionaryStorage {
    struct PooledElementContainer {
        std::string tag;
        float cleanDelay = 5;  // seconds until an unused pool lets go of all; 0: never
        int prewarmAmount = 0;
        std::vector<const AbstractPoolableElement*> prefabs;
        DESCRIBED(PooledElementContainer)
    };
    std::vector<PooledElementContainer> list;

    bool TryGetKey(const AbstractPoolableElement* element, std::string& key) const;
    std::string AddElement(const AbstractPoolableElement* element);  // in a pool of its own

    DESCRIBED(PooledElementDictionaryStorage)
};

}  // namespace game
