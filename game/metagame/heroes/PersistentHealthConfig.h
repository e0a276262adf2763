#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Whether heroes keep their wounds when they change.
struct PersistentHealthConfig {
    bool Enabled = false;
    int HealthRestorePercent = 0;

    DESCRIBED(PersistentHealthConfig)
};

}  // namespace game
