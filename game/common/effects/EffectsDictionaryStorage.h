#pragma once
#include <string>
#include <vector>

#include "game/common/effects/EffectPoolableElement.h"

namespace game {

/// The game's pooled effects, by tag.
struct EffectsDictionaryStorage {
    struct EffectContainer {
        std::string tag;
        float cleanDelay = 5;  // seconds until an unused pool frees everything; 0: never
        int prewarmAmount = 0;
        std::vector<const EffectPoolableElement*> prefabs;
        DESCRIBED(EffectContainer)
    };
    std::vector<EffectContainer> list;

    DESCRIBED(EffectsDictionaryStorage)
};

}  // namespace game
