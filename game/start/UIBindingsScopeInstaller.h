#pragma once
#include "game/common/LifetimeScopeBuilder.h"

namespace engine {
class CanvasGroup;
}

namespace game {

/// All screens and all popups, each as one group: developers can hide them by opacity.
class IUICheatProvider {
public:
    virtual ~IUICheatProvider() = default;
    virtual CanvasGroup* ScreensCanvasGroup() const = 0;
    virtual CanvasGroup* PopupsCanvasGroup() const = 0;
};

/// Lists the windows: their models, views, roots and navigation.
struct UIBindingsScopeInstaller {
    static void Configure(LifetimeScopeBuilder& builder);
};

}  // namespace game
