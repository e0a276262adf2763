#pragma once
#include "engine/container/EntryPoints.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/ui/binding/IViewModel.h"

namespace game {

class IConfigProviderService;
struct IUINavigator;
struct IWindowProvider;
struct LoadingPopupViewModel;

/// The first window: shown from the start of the program until the player has appeared.
class LoadingScreenViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, IStartable> {
public:
    LoadingScreenViewMediator(IUINavigator* navigator, IWindowProvider* windowProvider,
                              IConfigProviderService* configProviderService,
                              IViewNavigationTrackingService* viewNavigationTrackingService);
    void Start() override;

private:
    void ShowView(CompleteAction completeAction);

    IUINavigator* _navigator;
    IWindowProvider* _windowProvider;
    IConfigProviderService* _configProviderService;
    LoadingPopupViewModel* _viewModel = nullptr;
};

}  // namespace game
