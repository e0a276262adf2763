#pragma once
#include "game/common/LifetimeScopeBuilder.h"

namespace game {

/// Lists the services used while the program starts.
struct EntryPointScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
};
/// Lists the mediators that connect the windows to the services.
struct ViewMediatorScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
};
/// Lists the services that communicate with the outside world.
struct ServicesScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder, bool buildLoadRemoteData);
};

}  // namespace game
