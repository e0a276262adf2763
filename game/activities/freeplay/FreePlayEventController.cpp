/*
 * Decides what follows a stopped free-play event. The handler first works out the ad placement
 * from the kind of event and its status, then picks a task by status and lets it run on by itself,
 * so whoever raised the event does not wait for the ad. Events ended by a conflict start neither
 * an ad nor a rating request.
 */
#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/freeplay/IFreePlayEventsSystem.h"
#include "game/activities/freeplay/RamCarEvent.h"
#include "game/common/Binding.h"
#include "game/services/ads/IInterstitialService.h"
#include "game/services/review/IRateUsService.h"

namespace game {
namespace {

/// After an event that the player has won or left, there may be an ad; after a win, also a request for a rating.
class FreePlayEventController final : public Implements<IInitializable> {
public:
    FreePlayEventController(IFreePlayEventsSystem* freePlayEventsSystem, IInterstitialService* interstitialService,
                            IRateUsService* rateUsService)
        : _freePlayEventsSystem(freePlayEventsSystem),
          _interstitialService(interstitialService),
          _rateUsService(rateUsService) {}
    void Initialize() override {
        _stops = _freePlayEventsSystem->OnStopped().Subscribe({this, &FreePlayEventController::FreePlayEventStopped});
    }

private:
    void FreePlayEventStopped(IFreePlayEvent* freePlayEvent, FreePlayEventStatus status) {
        // Worked out before the status is looked at, so an event of an unknown kind throws here
        // whatever its status. A new kind needs its branch in GetInterstitialPlacement first.
        const InterstitialPlacementName placement = GetInterstitialPlacement(*freePlayEvent, status);
        if (status == FreePlayEventStatus::Skip || status == FreePlayEventStatus::RunAway) {
            FreePlaySkippedAsync(placement).Forget();
        } else if (status == FreePlayEventStatus::Complete) {
            FreePlayCompleteAsync(placement).Forget();
        }
    }
    static InterstitialPlacementName GetInterstitialPlacement(const IFreePlayEvent& freePlayEvent,
                                                              FreePlayEventStatus status) {
        if (dynamic_cast<const RamCarEvent*>(&freePlayEvent) == nullptr) {
            throw NotImplementedError("FreePlayEvent " + NameOf(typeid(freePlayEvent)) + " not implemented!");
        }
        // Statuses other than Complete give CarRamSkipped, conflicts too, though the handler then
        // makes no use of it.
        return status == FreePlayEventStatus::Complete ? InterstitialPlacementName::CarRamCompleted
                                                       : InterstitialPlacementName::CarRamSkipped;
    }
    Task<> FreePlaySkippedAsync(InterstitialPlacementName placement) {
        co_await _interstitialService->TryShowAsync(placement);
    }
    Task<> FreePlayCompleteAsync(InterstitialPlacementName placement) {
        // Awaited first, so the ad comes after the rating request has finished; if the request
        // throws, the ad is left out.
        co_await _rateUsService->TryShowRateUs();
        co_await _interstitialService->TryShowAsync(placement);
    }

    IFreePlayEventsSystem* _freePlayEventsSystem;
    Subscription _stops;
    IInterstitialService* _interstitialService;
    IRateUsService* _rateUsService;
};

}  // namespace

BINDING(FreePlayEventController) { builder.BindInterfacesTo<FreePlayEventController>(); }

}  // namespace game
