#pragma once
#include "game/common/LifetimeScopeBuilder.h"

namespace game {

/// The program's start.
struct EntryPointScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
};
/// What ties the windows to the services.
struct ViewMediatorScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
};
/// What talks to the world outside of the game.
struct ServicesScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder, bool buildLoadRemoteData);
};

}  // namespace game
