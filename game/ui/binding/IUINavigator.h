#pragma once
#include "game/ui/binding/IWindowProvider.h"

namespace game {

/// Makes one window the current one and remembers the way back.
struct IUINavigator {
    virtual ~IUINavigator() = default;
    virtual Event<IWindowViewModelBase*>& OnShowScreen() = 0;  // popups too
    virtual Event<IWindowViewModelBase*>& OnHideScreen() = 0;  // only when the player leaves it with Back
    template <class T> T* Show(CompleteAction onCompleteAction = nullptr) {
        T* model = nullptr;
        if constexpr (std::is_base_of_v<IScreenViewModelBase, T>) {
            model = Provider().template GetScreen<T>();
        } else {
            model = Provider().template GetPopup<T>(true);
        }
        Show(model, std::move(onCompleteAction));
        return model;
    }
    virtual void Show(IWindowViewModelBase* model, CompleteAction onCompleteAction = nullptr) = 0;
    virtual void Back(CompleteAction onCompleteAction = nullptr) = 0;
    virtual IWindowProvider& Provider() = 0;
};

}  // namespace game
