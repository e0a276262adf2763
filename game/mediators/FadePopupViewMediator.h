/*
 * Declares the mediator that turns a request for the fade popup into showing it, with navigation
 * tracking inherited from its base.
 */
#pragma once
#include "engine/container/EntryPoints.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/ui/binding/IViewModel.h"

namespace game {

struct IWindowProvider;
struct FadePopupViewModel;

class FadePopupViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, IInitializable> {
public:
    FadePopupViewMediator(IWindowProvider* windowProvider,
                          IViewNavigationTrackingService* viewNavigationTrackingService)
        : AlsoImplements(viewNavigationTrackingService), _windowProvider(windowProvider) {}
    void Initialize() override;

private:
    void ShowView(CompleteAction completeAction);

    IWindowProvider* _windowProvider;
    // Set in Initialize before the listener is added, so ShowView can use it without a null check.
    FadePopupViewModel* _viewModel = nullptr;
};

}  // namespace game
