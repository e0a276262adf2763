/*
 * Connects a scene object to a view model of a given type. Bind stores the model, opens the binder
 * and lets Bindings and then BindBase attach the view to the model; Unbind closes the binder.
 * Window views also listen to the model's Show and Hide commands, which switch the scene object on
 * and off, while MakeVisible and MakeInvisible change only its canvas group. Construct has to come
 * before Bind, which passes the component factory on to the binder.
 */
#pragma once
#include <memory>
#include <type_traits>

#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/ui/binding/Binder.h"
#include "game/ui/binding/IView.h"
#include "game/ui/binding/ViewModels.h"

namespace game {

/// The part that doesn't depend on the model's type.
class ViewCore : public Component, public IView {
public:
    bool OwnsNames() const override { return true; }
    SceneObject& ViewObject() const override { return Object(); }
    void Construct(IComponentViewFactory* componentFactory) { ComponentFactory = componentFactory; }
    void MakeVisible() { SetVisible(true); }
    void MakeInvisible() { SetVisible(false); }

protected:
    virtual void OnBind() {}
    virtual void OnUnbind() {}
    CanvasGroup* ViewGroup() const;

    IComponentViewFactory* ComponentFactory = nullptr;
    Binder _binder;

private:
    void SetVisible(bool visible);
};

/// Renders a T. A view names its widgets as fields, describes them, and binds them in Bindings:
///   class RewardView : public ComponentViewBase<RewardViewModel> {
///       Text* amountLabel = nullptr;
///       void Bindings(Binder& bind, RewardViewModel& model) override {
///           bind(model.Amount, {amountLabel, &Text::SetText});
///       }
///       DESCRIBED(RewardView)
///   };
///   DESCRIBE(RewardView, amountLabel)
///   static const ViewRegistration<RewardView> s_view{"RewardView"};
template <class T> class ViewBase : public ViewCore {
public:
    using Model = T;
    T* ViewModel() const override { return _viewModel.get(); }

    void Bind(std::shared_ptr<T> viewModel) {
        _viewModel = std::move(viewModel);
        _binder.Begin(ComponentFactory);
        Bindings(_binder, *_viewModel);
        BindBase(_binder, *_viewModel);
        OnBind();
    }
    // Takes a model whose type is known only at run time. Null, or a model that isn't a T, throws
    // before the current binding is touched.
    void BindTo(std::shared_ptr<IViewModel> viewModel) override {
        auto own = std::dynamic_pointer_cast<T>(std::move(viewModel));
        if (own == nullptr) throw InvalidCastError("A view was given the model of another one");
        Bind(std::move(own));
    }
    // Leaves _viewModel set, because HandOver and ComponentViewFactory::Return still read it
    // afterwards. A second call therefore runs OnUnbind again.
    void Unbind() override {
        if (_viewModel == nullptr) return;
        _binder.End();
        OnUnbind();
    }
    // Unbinds this view first, so the two views aren't bound to the model at the same time. If
    // this view never had a model, the successor stays unbound.
    void HandOver(IView& successor) override {
        if (_viewModel == nullptr) return;
        Unbind();
        successor.BindTo(_viewModel);
    }

protected:
    virtual void Bindings(Binder& bind, T& model) = 0;
    virtual void BindBase(Binder&, T&) {}
    void OnDestroyed() override { Unbind(); }

private:
    std::shared_ptr<T> _viewModel;
};

template <class T> class WindowBase : public ViewBase<T> {
protected:
    /// Does nothing if the window is already shown; `completeAction` isn't called then.
    virtual void Show(CompleteAction completeAction) {
        if (this->Object().IsActiveInHierarchy()) return;
        this->Object().SetActive(true);
        // The switch is immediate, so the action runs within the same call.
        completeAction();
    }
    virtual void Hide(CompleteAction completeAction) {
        if (!this->Object().IsActiveInHierarchy()) return;
        this->Object().SetActive(false);
        completeAction();
    }
    // An override in a derived window has to call this one, or the model's Show and Hide no longer
    // reach the view.
    void BindBase(Binder& bind, T& model) override {
        // Show and Hide are virtual, so these member pointers call a derived window's override.
        bind(model.Show(), {this, &WindowBase::Show});
        bind(model.Hide(), {this, &WindowBase::Hide});
        bind(model.MakeVisible(), {static_cast<ViewCore*>(this), &ViewCore::MakeVisible});
        bind(model.MakeInvisible(), {static_cast<ViewCore*>(this), &ViewCore::MakeInvisible});
    }
};

template <class T> class ScreenViewBase : public WindowBase<T> {
    static_assert(std::is_base_of_v<IScreenViewModelBase, T>);
};
template <class T> class PopupViewBase : public WindowBase<T> {
    static_assert(std::is_base_of_v<IPopupViewModelBase, T>);
};
template <class T> class ComponentViewBase : public ViewBase<T> {
    static_assert(std::is_base_of_v<IComponentViewModel, T>);

protected:
    void BindBase(Binder& bind, T& model) override {
        // A model that merely implements IComponentViewModel needn't have these commands; for such
        // a model the branch is dropped at compile time.
        if constexpr (std::is_base_of_v<ComponentViewModelBase, T>) {
            bind(model.MakeVisible(), {static_cast<ViewCore*>(this), &ViewCore::MakeVisible});
            bind(model.MakeInvisible(), {static_cast<ViewCore*>(this), &ViewCore::MakeInvisible});
        }
    }
};

}  // namespace game
