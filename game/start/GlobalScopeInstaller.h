#pragma once
#include "game/common/LifetimeScopeBuilder.h"

namespace game {

struct ConfigData;

/// Services shared by the whole game, in the order in which they are initialised and ticked.
struct GlobalScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder, ConfigData& configData);
};

}  // namespace game
