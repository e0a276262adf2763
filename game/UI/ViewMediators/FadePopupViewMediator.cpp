/*
 * Passes requests to show the fade popup on to its view. Initialize must run first, since it
 * fetches the view model and starts listening to TryShow.
 */
#include "game/UI/ViewMediators/FadePopupViewMediator.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI_Bindings/Providers/IWindowProvider.h"
#include "game/UI_Implementations/Popups/Loading/LoadingPopupViewModel.h"

namespace game {

BINDING(FadePopupViewMediator) { builder.BindInterfacesTo<FadePopupViewMediator>(); }

void FadePopupViewMediator::Initialize() {
    _viewModel = _windowProvider->GetPopup<FadePopupViewModel>(true);
    _viewModel->TryShow().AddListener({this, &FadePopupViewMediator::ShowView});
}

void FadePopupViewMediator::ShowView(CompleteAction completeAction) {
    Enable();
    // The action is moved into the command and must not be used here afterwards.
    _viewModel->Show().Execute(std::move(completeAction));
}

}  // namespace game
