/*
 * Moves between windows by firing commands on their models and keeps the visited ones in a history
 * whose last entry is the current window. Show and Back both hide the old window, run the
 * configured transition, fire TryShow on the new one and then raise _onShowScreen.
 */
#include "game/ui/binding/UINavigator.h"

#include <algorithm>

namespace game {

void UINavigator::Show(IWindowViewModelBase* model, CompleteAction onCompleteAction) {
    IWindowViewModelBase* current = _viewsHistory.empty() ? nullptr : _viewsHistory.back();
    // Showing the current model again skips the hide.
    if (current != nullptr && current != model) current->Hide().Execute(nullptr);
    RunTransition(current, model);
    auto& anchors = _config->AnchorViews;
    // An anchor empties the history first: with A and B visited, showing the anchor C leaves just
    // C, and Back stops there.
    if (std::find(anchors.begin(), anchors.end(), std::type_index(typeid(*model))) != anchors.end())
        _viewsHistory.clear();
    _viewsHistory.push_back(model);
    model->TryShow().Execute(std::move(onCompleteAction));
    _onShowScreen(model);
}

void UINavigator::Back(CompleteAction onCompleteAction) {
    // With a single entry there is nothing to return to, and `onCompleteAction` isn't called.
    if (_viewsHistory.size() < 2) return;
    IWindowViewModelBase* current = _viewsHistory.back();
    _viewsHistory.pop_back();
    current->Hide().Execute(nullptr);
    _onHideScreen(current);
    IWindowViewModelBase* next = _viewsHistory.back();
    RunTransition(current, next);
    next->TryShow().Execute(std::move(onCompleteAction));
    _onShowScreen(next);
}

void UINavigator::RunTransition(const IWindowViewModelBase* current, const IWindowViewModelBase* next) {
    for (const auto& [transition, actions] : _config->TransitionActions) {
        if (!transition.Equal(current, next)) continue;
        for (const auto& action : actions) action->Execute(*_windowProvider);
        return;
    }
}

}  // namespace game
