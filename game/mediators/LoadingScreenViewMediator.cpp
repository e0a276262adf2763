#include "game/mediators/LoadingScreenViewMediator.h"

#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/common/BuildSpritesConfig.h"
#include "game/ui/popups/loading/LoadingPopupViewModel.h"

namespace game {

BINDING(LoadingScreenViewMediator) { builder.BindInterfacesTo<LoadingScreenViewMediator>(); }

LoadingScreenViewMediator::LoadingScreenViewMediator(IUINavigator* navigator, IWindowProvider* windowProvider,
                                                     IConfigProviderService* configProviderService,
                                                     IViewNavigationTrackingService* viewNavigationTrackingService)
    : AlsoImplements(viewNavigationTrackingService),
      _navigator(navigator),
      _windowProvider(windowProvider),
      _configProviderService(configProviderService) {}

void LoadingScreenViewMediator::Start() {
    const BuildSpritesConfig& sprites = *_configProviderService->Get<BuildSpritesConfig>();
    _viewModel = _windowProvider->GetPopup<LoadingPopupViewModel>(true);
    _viewModel->SplashImage.SetValue(sprites.loadingScreen);
    _viewModel->LogoImage.SetValue(sprites.logoImage);
    _viewModel->LogoOffset.SetValue(sprites.logoOffset);
    _viewModel->ProgressBarOffset.SetValue(sprites.progressBarOffset);
    _viewModel->AdditionalLogoImage.SetValue(sprites.additionalLogoImage);
    _viewModel->AdditionalLogoOffset.SetValue(sprites.additionalLogoOffset);
    _viewModel->AdditionalLogoSize.SetValue(sprites.additionalLogoSize);
    _viewModel->TryShow().AddListener({this, &LoadingScreenViewMediator::ShowView});
    _viewModel->Hide().AddListener({this, [this](CompleteAction) { Disable(); }});
    _viewModel = _navigator->Show<LoadingPopupViewModel>();
}

void LoadingScreenViewMediator::ShowView(CompleteAction completeAction) {
    Enable();
    _viewModel->Show().Execute(std::move(completeAction));
}

}  // namespace game
