#pragma once
#include "game/common/LifetimeScopeBuilder.h"

namespace game {

struct ConfigData;

/// What the whole game shares, in the order in which it is initialised and ticked.
struct GlobalScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder, ConfigData& configData);
};

}  // namespace game
