#pragma once
#include "game/common/LifetimeScopeBuilder.h"

namespace game {

/// Lists the services of the program's start.
struct EntryPointScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
};
/// Lists what ties the windows to the services.
struct ViewMediatorScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
};
/// Lists what talks to the world outside of the game.
struct ServicesScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder, bool buildLoadRemoteData);
};

}  // namespace game
