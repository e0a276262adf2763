/*
 * Declares the factories and providers behind window creation. WindowProvider forwards to the
 * screen and popup providers, each of which joins a models factory with a view factory, while
 * component views come straight from ComponentViewFactory. The pointers passed to the constructors
 * are kept without ownership, so what they point to must outlive these objects.
 */
#pragma once
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"
#include "game/ui/binding/IView.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/binding/ViewConfigs.h"

namespace game {

// Models made as single stay in the map for the factory's lifetime, as nothing removes them.
class WindowModelsFactory final : public Implements<IWindowModelsFactory> {
public:
    std::shared_ptr<IViewModel> Build(const ModelType& type, bool asSingle) override;

private:
    std::unordered_map<std::type_index, std::shared_ptr<IViewModel>> _windowModels;
};

/// The canvas root under which windows are made. A type of its own, so that the container can find it among transforms.
struct WindowParent {
    Transform* Root = nullptr;
};

// Looks in the config's list for a template that renders the model and throws if there is none.
// The view comes back inactive and not yet bound.
class ScreenViewFactory final : public Implements<IScreenViewFactory> {
public:
    ScreenViewFactory(IObjectResolver* resolver, WindowParent parent, ScreensConfig* config)
        : _config(config), _parent(parent.Root), _objectResolver(resolver) {}
    IView* Build(const ModelType& type) override;

private:
    ScreensConfig* _config;
    Transform* _parent;
    IObjectResolver* _objectResolver;
};

class PopupViewFactory final : public Implements<IPopupViewFactory> {
public:
    PopupViewFactory(IObjectResolver* resolver, WindowParent parent, PopupsConfig* config)
        : _config(config), _parent(parent.Root), _objectResolver(resolver) {}
    IView* Build(const ModelType& type) override;

private:
    // A new copy's place among its siblings needn't match the drawing order in the config, so
    // Build runs this after making one.
    void SortAllPopups();
    PopupsConfig* _config;
    Transform* _parent;
    IObjectResolver* _objectResolver;
};

// Lends views to components: Build takes an idle view or makes one, and Return takes it back. A
// view in use isn't tracked here, so whoever asked for it has to return it for it to be reused.
class ComponentViewFactory final : public Implements<IComponentViewFactory, IInitializable> {
public:
    ComponentViewFactory(ComponentsConfig* config, IObjectResolver* resolver)
        : _config(config), _objectResolver(resolver) {}
    using IComponentViewFactory::Build;
    using IComponentViewFactory::PrewarmPool;
    void Initialize() override;
    IView* Build(const ModelType& type, std::shared_ptr<IViewModel> model, Transform* parent, bool useDi) override;
    void Return(IView* view) override;
    void PrewarmPool(const ModelType& type, int amount, bool useDi) override;

private:
    IView* MakeView(const ModelType& type, Transform* parent, bool useDi);
    void Replace(SceneObject& window, SceneObject& fresh);
    ComponentsConfig* _config;
    IObjectResolver* _objectResolver;
    // Keyed by the model's exact type. It holds idle views only; Build takes a view out before
    // handing it over.
    std::unordered_map<std::type_index, std::vector<IView*>> _pool;  // the last one returned is reused first
    // Null until Initialize has run.
    Transform* _poolElementsContainer = nullptr;
};

class ScreenProvider final : public Implements<IScreenProvider> {
public:
    ScreenProvider(IScreenViewFactory* viewFactory, IWindowModelsFactory* modelsFactory)
        : _viewFactory(viewFactory), _modelsFactory(modelsFactory) {}
    IViewModel* Get(const ModelType& type) override;
    IViewModel* Show(const ModelType& type, CompleteAction completeAction) override;

private:
    IScreenViewFactory* _viewFactory;
    IWindowModelsFactory* _modelsFactory;
    // The models whose view has been requested; Get builds a view only for a model that isn't in
    // here.
    std::vector<std::shared_ptr<IViewModel>> _screens;
};

class PopupProvider final : public Implements<IPopupProvider> {
public:
    PopupProvider(IPopupViewFactory* viewFactory, IWindowModelsFactory* modelsFactory)
        : _viewFactory(viewFactory), _modelsFactory(modelsFactory) {}
    IViewModel* Get(const ModelType& type, bool asSingle) override;
    IViewModel* Show(const ModelType& type, CompleteAction completeAction, bool asSingle) override;

private:
    IPopupViewFactory* _viewFactory;
    IWindowModelsFactory* _modelsFactory;
    // Only the models asked for as single, so that each of them gets one view.
    std::vector<std::shared_ptr<IViewModel>> _popups;
};

class WindowProvider final : public Implements<IWindowProvider> {
public:
    WindowProvider(IPopupProvider* popupProvider, IScreenProvider* screenProvider)
        : _popupProvider(popupProvider), _screenProvider(screenProvider) {}
    IViewModel* Screen(const ModelType& type) override { return _screenProvider->Get(type); }
    IViewModel* Popup(const ModelType& type, bool asSingle) override { return _popupProvider->Get(type, asSingle); }
    IViewModel* ShownPopup(const ModelType& type, CompleteAction completeAction, bool asSingle) override {
        return _popupProvider->Show(type, std::move(completeAction), asSingle);
    }

private:
    IPopupProvider* _popupProvider;
    IScreenProvider* _screenProvider;
};

}  // namespace game
