#pragma once
#include <string>

#include "engine/base/TypeName.h"
#include "game/mediators/ViewMediator.h"
#include "game/ui/services/IViewNavigationTrackingService.h"

namespace game {

/// Of a window that counts as the player's place. Its name there is the mediator's class, which authored lists hold
/// too.
class ViewNavigationTrackingMediator : public ViewMediator {
public:
    explicit ViewNavigationTrackingMediator(IViewNavigationTrackingService* viewNavigationTrackingService)
        : ViewNavigationTrackingService(viewNavigationTrackingService) {}
    std::string ScreenName() const { return ShortNameOf(typeid(*this)); }
    void Enable() override { ViewNavigationTrackingService->ShowView(ScreenName()); }
    void Disable() override { ViewNavigationTrackingService->HideView(ScreenName()); }

protected:
    IViewNavigationTrackingService* ViewNavigationTrackingService;
};

}  // namespace game
