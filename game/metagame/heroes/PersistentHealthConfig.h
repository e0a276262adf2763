#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Whether heroes keep their wounds when the player switches between them.
struct PersistentHealthConfig {
    bool Enabled = false;
    int HealthRestorePercent = 0;

    DESCRIBED(PersistentHealthConfig)
};

}  // namespace game
