#pragma once
#include "game/ui/binding/ModelType.h"

namespace game {

struct IWindowModelsFactory {
    virtual ~IWindowModelsFactory() = default;
    /// Returns the stored model of exactly this type, or else a new one, which is stored if `asSingle`.
    virtual std::shared_ptr<IViewModel> Build(const ModelType& type, bool asSingle) = 0;
};

struct IView;
struct IScreenViewFactory {
    virtual ~IScreenViewFactory() = default;
    virtual IView* Build(const ModelType& type) = 0;
};
struct IPopupViewFactory {
    virtual ~IPopupViewFactory() = default;
    virtual IView* Build(const ModelType& type) = 0;
};

struct IScreenProvider {
    virtual ~IScreenProvider() = default;
    virtual IViewModel* Get(const ModelType& type) = 0;
    virtual IViewModel* Show(const ModelType& type, CompleteAction completeAction) = 0;
};
struct IPopupProvider {
    virtual ~IPopupProvider() = default;
    virtual IViewModel* Get(const ModelType& type, bool asSingle) = 0;
    virtual IViewModel* Show(const ModelType& type, CompleteAction completeAction, bool asSingle) = 0;
};

/// The live window of a view-model type. The first request makes and binds the model and its view; later ones return
/// the same.
struct IWindowProvider {
    virtual ~IWindowProvider() = default;
    template <class T> T* GetScreen() {
        static_assert(std::is_base_of_v<IScreenViewModelBase, T>);
        return dynamic_cast<T*>(Screen(ModelTypeOf<T>()));
    }
    template <class T> T* GetPopup(bool asSingle = true) {
        static_assert(std::is_base_of_v<IPopupViewModelBase, T>);
        return dynamic_cast<T*>(Popup(ModelTypeOf<T>(), asSingle));
    }
    template <class T> T* ShowPopup(CompleteAction completeAction = nullptr, bool asSingle = true) {
        static_assert(std::is_base_of_v<IPopupViewModelBase, T>);
        return dynamic_cast<T*>(ShownPopup(ModelTypeOf<T>(), std::move(completeAction), asSingle));
    }

    virtual IViewModel* Screen(const ModelType& type) = 0;
    virtual IViewModel* Popup(const ModelType& type, bool asSingle) = 0;
    virtual IViewModel* ShownPopup(const ModelType& type, CompleteAction completeAction, bool asSingle) = 0;
};

}  // namespace game
