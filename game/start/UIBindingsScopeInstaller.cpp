#include "game/start/UIBindingsScopeInstaller.h"

#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/ui/binding/UINavigator.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/binding/WindowProviders.h"

namespace game {
namespace {

struct WindowRoots {
    CanvasGroup* Screens = nullptr;
    CanvasGroup* Popups = nullptr;
};

class UICheatProvider final : public Implements<IUICheatProvider> {
public:
    explicit UICheatProvider(WindowRoots roots) : _screens(roots.Screens), _popups(roots.Popups) {}
    CanvasGroup* ScreensCanvasGroup() const override { return _screens.Get(); }
    CanvasGroup* PopupsCanvasGroup() const override { return _popups.Get(); }

private:
    Ref<CanvasGroup> _screens, _popups;
};

/// Creates a root that exists for the whole run.
CanvasGroup& MakeRoot(const char* name, int order) {
    SceneObject* root = SceneObject::CreateCanvas(name);
    root->KeepAcrossScenes();
    root->Get<Canvas>()->Order = order;
    return *root->GetOrAdd<CanvasGroup>();
}

}  // namespace

void UIBindingsScopeInstaller::Configure(LifetimeScopeBuilder& builder) {
    static ScreensConfig screensConfig;
    static ComponentsConfig componentsConfig;
    screensConfig.screens = ViewEntry::NamesOf(ViewKind::Screen);
    componentsConfig.components = ViewEntry::NamesOf(ViewKind::Component);
    CanvasGroup& screens = MakeRoot("Screens", 0);
    CanvasGroup& popups = MakeRoot("Popups", 1);

    builder.Bind<IWindowModelsFactory, WindowModelsFactory>();
    builder.Bind(&componentsConfig);
    builder.BindInterfacesAndSelfTo<ComponentViewFactory>();
    builder.Bind(&screensConfig);
    builder.Bind<IScreenViewFactory, ScreenViewFactory>().With(WindowParent{&screens.GetTransform()});
    builder.Bind<IScreenProvider, ScreenProvider>();
    builder.Bind(Assets::Load<PopupsConfig>("PopupsConfig"));
    builder.Bind<IPopupViewFactory, PopupViewFactory>().With(WindowParent{&popups.GetTransform()});
    builder.Bind<IPopupProvider, PopupProvider>();
    builder.Bind<IWindowProvider, WindowProvider>();
    builder.Bind<IUINavigator, UINavigator>();
    builder.BindInterfacesTo<UICheatProvider>().With(WindowRoots{&screens, &popups});
}

}  // namespace game
