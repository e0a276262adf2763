#pragma once
#include "game/common/LifetimeScopeBuilder.h"
#include "game/ui/binding/NavigatorConfig.h"

namespace game {

/// Lists the popups that appear and disappear when the player moves between windows.
struct UINavigationsScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
    static NavigatorConfig MakeConfig();
};

}  // namespace game
