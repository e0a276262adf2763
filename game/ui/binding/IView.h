#pragma once
#include <memory>

#include "game/ui/binding/IViewModel.h"

namespace engine {
class SceneObject;
class Transform;
}  // namespace engine

namespace game {

struct ModelType;

/// A scene component that renders one view model and turns the player's input into its commands.
struct IView {
    virtual ~IView() = default;
    virtual IViewModel* ViewModel() const = 0;
    virtual SceneObject& ViewObject() const = 0;
    /// The model must be of the view's own type; any other throws an invalid cast.
    virtual void BindTo(std::shared_ptr<IViewModel> viewModel) = 0;
    virtual void Unbind() = 0;
    /// Hands the model over to another view of the same kind.
    virtual void HandOver(IView& successor) = 0;
};

/// Makes, pools and binds the views of list items and widgets.
struct IComponentViewFactory {
    virtual ~IComponentViewFactory() = default;
    template <class T> IView* Build(std::shared_ptr<T> model, Transform* parent, bool useDi);
    virtual void Return(IView* view) = 0;
    template <class T> void PrewarmPool(int amount, bool useDi);

    virtual IView* Build(const ModelType& type, std::shared_ptr<IViewModel> model, Transform* parent, bool useDi) = 0;
    virtual void PrewarmPool(const ModelType& type, int amount, bool useDi) = 0;
};

}  // namespace game

#include "game/ui/binding/ModelType.h"

namespace game {

template <class T> IView* IComponentViewFactory::Build(std::shared_ptr<T> model, Transform* parent, bool useDi) {
    return Build(ModelTypeOf<T>(), std::move(model), parent, useDi);
}
template <class T> void IComponentViewFactory::PrewarmPool(int amount, bool useDi) {
    PrewarmPool(ModelTypeOf<T>(), amount, useDi);
}

}  // namespace game
