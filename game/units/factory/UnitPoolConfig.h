#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct Skin;
struct UnitAgentConfig;

/// What to make while the game loads. Of each skin, at most 8 unused ones are kept.
struct UnitPoolConfig {
    int unitsToPreCreateAmount = 0;  // NPCs
    OrderedMap<const Skin*, int> skinsToPreCreate;
    OrderedMap<const UnitAgentConfig*, int> agentsToPreCreate;

    DESCRIBED(UnitPoolConfig)
};

}  // namespace game
