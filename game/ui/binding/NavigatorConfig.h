/*
 * Holds the navigator's rules: which windows cut off the way back, and which actions run when one
 * window gives way to another. UINavigator looks up the pair of windows in TransitionActions and
 * executes the actions it finds; each of those fetches a window model from the provider and fires
 * its TryShow or Hide command.
 */
#pragma once
#include <memory>
#include <typeindex>
#include <utility>
#include <vector>

#include "game/ui/binding/IWindowProvider.h"

namespace game {

enum class WindowActionType { Show = 0, Hide = 1 };

struct ITransitionAction {
    virtual ~ITransitionAction() = default;
    virtual void Execute(IWindowProvider& windowProvider) const = 0;
};
using TransitionActionList = std::vector<std::shared_ptr<const ITransitionAction>>;

template <class T> class PopupTransitionAction final : public ITransitionAction {
public:
    const WindowActionType Action;
    explicit PopupTransitionAction(WindowActionType action) : Action(action) {}
    void Execute(IWindowProvider& windowProvider) const override {
        // True asks for the one shared model of T, so a Hide action reaches the same popup that a
        // Show action used.
        T* model = windowProvider.GetPopup<T>(true);
        (Action == WindowActionType::Show ? model->TryShow() : model->Hide()).Execute(nullptr);
    }
};
template <class T> class ScreenTransitionAction final : public ITransitionAction {
public:
    const WindowActionType Action;
    explicit ScreenTransitionAction(WindowActionType action) : Action(action) {}
    void Execute(IWindowProvider& windowProvider) const override {
        T* model = windowProvider.GetScreen<T>();
        (Action == WindowActionType::Show ? model->TryShow() : model->Hide()).Execute(nullptr);
    }
};

/// From one window to another, by their exact types.
struct WindowTransition {
    std::type_index From, To;
    // Compares dynamic types, so a class derived from the configured one doesn't match. With no
    // current window, as on the first Show, `from` is null and no transition runs.
    bool Equal(const IWindowViewModelBase* from, const IWindowViewModelBase* to) const {
        return from != nullptr && to != nullptr && From == typeid(*from) && To == typeid(*to);
    }
};

struct NavigatorConfig {
    std::vector<std::type_index> AnchorViews;                                          // Back never returns past them
    std::vector<std::pair<WindowTransition, TransitionActionList>> TransitionActions;  // the first match counts
};

}  // namespace game
