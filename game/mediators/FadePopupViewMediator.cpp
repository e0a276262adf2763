/*
 * Answers a request to show the fade popup: ShowView enables the mediator first, then shows the
 * popup and passes the caller's completion action on, so the mediator itself never completes the
 * request.
 */
#include "game/mediators/FadePopupViewMediator.h"

#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/loading/LoadingPopupViewModel.h"

namespace game {

BINDING(FadePopupViewMediator) { builder.BindInterfacesTo<FadePopupViewMediator>(); }

void FadePopupViewMediator::Initialize() {
    _viewModel = _windowProvider->GetPopup<FadePopupViewModel>(true);
    _viewModel->TryShow().AddListener({this, &FadePopupViewMediator::ShowView});
}

void FadePopupViewMediator::ShowView(CompleteAction completeAction) {
    Enable();
    _viewModel->Show().Execute(std::move(completeAction));
}

}  // namespace game
