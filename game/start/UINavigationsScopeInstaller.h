#pragma once
#include "game/common/LifetimeScopeBuilder.h"
#include "game/ui/binding/NavigatorConfig.h"

namespace game {

/// Lists the popups that come and go when the player goes from one window to another.
struct UINavigationsScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
    static NavigatorConfig MakeConfig();
};

}  // namespace game
