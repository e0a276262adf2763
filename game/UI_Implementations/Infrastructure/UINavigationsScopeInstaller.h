#pragma once
#include "game/DefaultUtils/LifetimeScopeBuilder.h"
#include "game/UI_Bindings/Navigation/NavigatorConfig.h"

namespace game {

/// Which popups come and go when the player goes from one window to another.
struct UINavigationsScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
    static NavigatorConfig MakeConfig();
};

}  // namespace game
