/*
 * Builds view models and their views on demand and binds each pair. A provider gets the model from
 * the models factory; if that model needs a view, the view factory finds the template that renders
 * its type, copies it and injects its dependencies, and the provider binds the model to the copy.
 * Component views take another path: the caller brings the model, and returned views wait in a
 * pool for the next model of the same type. ComponentViewFactory also moves the model over when a
 * window is replaced by a fresh copy.
 */
#include "game/ui/binding/WindowProviders.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Windows.h"
#include "game/ui/binding/ViewModelExceptions.h"
#include "game/ui/binding/ViewRegistration.h"

namespace game {
namespace {

// Compares model types exactly and skips names without a registered view. The result points into
// `names`, so it holds only while that list is unchanged.
const std::string* FindTemplate(const std::vector<std::string>& names, ViewKind kind, const ModelType& type) {
    for (const std::string& name : names) {
        const ViewEntry* entry = ViewEntry::Find(name);
        if (entry != nullptr && entry->Kind == kind && *entry->Model == type.Info) return &name;
    }
    return nullptr;
}
std::string Missing(const ModelType& type) { return "Prefab for " + type.Name() + " model not found"; }

/// A copy of the template, not active yet.
IView* MakeFrom(const std::string& name, Transform* parent, IObjectResolver* resolver) {
    SceneObject* object = Windows::Make(name, parent, false);
    // Comes before the caller's BindTo, so bindings can already use the dependencies.
    if (resolver != nullptr) resolver->Inject(*object);
    IView* view = object->Get<IView>();
    if (view == nullptr) throw InvalidCastError("The window \"" + name + "\" has no view on its outermost node");
    return view;
}

// Throws std::bad_cast if the model isn't a window's.
IWindowViewModelBase& AsWindow(IViewModel& model) { return dynamic_cast<IWindowViewModelBase&>(model); }

void MoveKeepingScale(Transform& transform, Transform* parent) {
    Vector3 scale = transform.LocalScale();
    transform.SetParent(parent, false);
    transform.SetLocalScale(scale);
}

/// A part with its own view, such as a tab of the shop, may have been switched on or off: the fresh copy follows suit.
void TakeOverActive(const Transform& former, const Transform& fresh) {
    // Children are matched by name; one that the fresh copy lacks is skipped with everything below
    // it. Parts without a view keep the fresh copy's state but are still searched for deeper ones.
    for (int i = 0; i < former.ChildCount(); ++i) {
        const SceneObject& part = former.Child(i)->Object();
        const Transform* same = fresh.Find(part.Name());
        if (same == nullptr) continue;
        if (part.Get<IView>() != nullptr) same->Object().SetActive(part.IsActive());
        TakeOverActive(part.GetTransform(), *same);
    }
}

}  // namespace

std::shared_ptr<IViewModel> WindowModelsFactory::Build(const ModelType& type, bool asSingle) {
    auto known = _windowModels.find(type.Info);
    // A stored model is returned whatever `asSingle` says; the flag only decides whether a newly
    // made one is stored.
    if (known != _windowModels.end()) return known->second;
    std::shared_ptr<IViewModel> model = type.Make == nullptr ? nullptr : type.Make();
    if (asSingle && model != nullptr) _windowModels[type.Info] = model;
    return model;
}

// ---- views

IView* ScreenViewFactory::Build(const ModelType& type) {
    const std::string* name = FindTemplate(_config->screens, ViewKind::Screen, type);
    if (name == nullptr) throw ViewModelException(Missing(type));
    return MakeFrom(*name, _parent, _objectResolver);
}

IView* PopupViewFactory::Build(const ModelType& type) {
    const std::string* name = FindTemplate(_config->popups, ViewKind::Popup, type);
    if (name == nullptr) throw ViewModelException(Missing(type));
    IView* view = MakeFrom(*name, _parent, _objectResolver);
    // SortAllPopups finds popups by this name, so it has to be set first.
    view->ViewObject().SetName(*name);
    SortAllPopups();
    return view;
}

// Moves the first child with each listed name to that name's index in the config. With the list A,
// B, C and the children C, A, B: A goes to 0, giving A, C, B; B goes to 1, giving A, B, C; C is
// then at 2 already.
void PopupViewFactory::SortAllPopups() {
    for (std::size_t i = 0; i < _config->popups.size(); ++i) {
        for (int child = 0; child < _parent->ChildCount(); ++child) {
            if (_parent->Child(child)->Object().Name() != _config->popups[i]) continue;
            _parent->Child(child)->SetSiblingIndex(static_cast<int>(i));
            break;
        }
    }
}

// Has to run before Return and PrewarmPool, which put views under the container made here.
void ComponentViewFactory::Initialize() {
    SceneObject* pool = SceneObject::CreateCanvas("UiComponentsPool");
    pool->KeepAcrossScenes();
    _poolElementsContainer = &pool->GetTransform();
    Windows::OnReplaced().Add({this, &ComponentViewFactory::Replace});
}

/// Called when a window's file was edited while the game runs.
void ComponentViewFactory::Replace(SceneObject& window, SceneObject& fresh) {
    // Dropping the idle views of all types makes later Build calls copy the templates anew instead
    // of reusing copies made before the edit.
    for (auto& [model, idle] : _pool) {
        for (IView* view : idle) view->ViewObject().Destroy();
    }
    _pool.clear();
    IView* former = window.Get<IView>();
    IView* view = fresh.Get<IView>();
    if (former == nullptr || view == nullptr) return;
    _objectResolver->Inject(fresh);
    // Active states are copied before the handover, so the bindings made there can still change
    // them.
    TakeOverActive(window.GetTransform(), fresh.GetTransform());
    former->HandOver(*view);
}

IView* ComponentViewFactory::MakeView(const ModelType& type, Transform* parent, bool useDi) {
    const std::string* name = FindTemplate(_config->components, ViewKind::Component, type);
    if (name == nullptr) throw NotImplementedError(Missing(type));
    return MakeFrom(*name, parent, useDi ? _objectResolver : nullptr);
}

IView* ComponentViewFactory::Build(const ModelType& type, std::shared_ptr<IViewModel> model, Transform* parent,
                                   bool useDi) {
    const IViewModel& real = *model;
    // The key is the model's own dynamic type rather than `type`, as in Return.
    std::vector<IView*>& idle = _pool[typeid(real)];
    IView* view = nullptr;
    if (idle.empty()) {
        view = MakeView(type, parent, useDi);
    } else {
        // `useDi` counts only for a newly made view; a pooled one is reused as it is.
        view = idle.back();
        idle.pop_back();
        MoveKeepingScale(view->ViewObject().GetTransform(), parent);
    }
    view->ViewObject().SetActive(true);
    view->BindTo(std::move(model));
    return view;
}

// Call it once for each Build, since a second call would put the view in the pool twice.
void ComponentViewFactory::Return(IView* view) {
    view->Unbind();
    view->ViewObject().SetActive(false);
    MoveKeepingScale(view->ViewObject().GetTransform(), _poolElementsContainer);
    // ViewBase::Unbind keeps the model, so its type can still be read here. The idle view holds on
    // to the model until it is bound again.
    const IViewModel& model = *view->ViewModel();
    _pool[typeid(model)].push_back(view);
}

void ComponentViewFactory::PrewarmPool(const ModelType& type, int amount, bool useDi) {
    // `amount` is the number of idle views to reach, not to add: with 2 idle and an amount of 5,
    // three are made. The reference stays valid meanwhile, as an unordered_map doesn't move its
    // elements when it grows.
    std::vector<IView*>& idle = _pool[type.Info];
    if (FindTemplate(_config->components, ViewKind::Component, type) == nullptr)
        throw NotImplementedError(Missing(type));
    while (static_cast<int>(idle.size()) < amount) idle.push_back(MakeView(type, _poolElementsContainer, useDi));
}

// ---- models with their views

IViewModel* ScreenProvider::Get(const ModelType& type) {
    std::shared_ptr<IViewModel> model = _modelsFactory->Build(type, true);
    if (model == nullptr) throw ViewModelNotFoundException(type.Name());
    if (std::find(_screens.begin(), _screens.end(), model) == _screens.end()) {
        // Recorded before the view is bound, so a Get of the same type during binding doesn't
        // build a second view.
        _screens.push_back(model);
        _viewFactory->Build(type)->BindTo(model);
    }
    return model.get();
}
IViewModel* ScreenProvider::Show(const ModelType& type, CompleteAction completeAction) {
    IViewModel* model = Get(type);
    AsWindow(*model).TryShow().Execute(std::move(completeAction));
    return model;
}

IViewModel* PopupProvider::Get(const ModelType& type, bool asSingle) {
    std::shared_ptr<IViewModel> model = _modelsFactory->Build(type, asSingle);
    if (model == nullptr) throw ViewModelNotFoundException(type.Name());
    // A popup that isn't single gets a new view on each call and isn't recorded here; a model that
    // the factory hasn't stored is then kept alive by the view bound to it.
    if (!asSingle || std::find(_popups.begin(), _popups.end(), model) == _popups.end()) {
        if (asSingle) _popups.push_back(model);
        _viewFactory->Build(type)->BindTo(model);
    }
    return model.get();
}
IViewModel* PopupProvider::Show(const ModelType& type, CompleteAction completeAction, bool asSingle) {
    IViewModel* model = Get(type, asSingle);
    AsWindow(*model).TryShow().Execute(std::move(completeAction));
    return model;
}

}  // namespace game
