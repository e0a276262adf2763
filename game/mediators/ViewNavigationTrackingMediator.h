#pragma once
#include <string>

#include "engine/base/TypeName.h"
#include "game/mediators/ViewMediator.h"
#include "game/ui/services/IViewNavigationTrackingService.h"

namespace game {

/// For a window that is tracked as the player's current place. It is listed under the name of the mediator's class,
/// which authored lists use too.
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
