/*
 * Decides when to ask for a rating and leads the player from the game's own star popup to the
 * store. TryShowRateUs checks the conditions, waits for the popup's answer if that screen is
 * enabled, and passes a good rating on to IReviewService. The popup's side turns two UI events
 * into one awaited response, which works only after Initialize has fetched the popup.
 */
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/log/DevLogs.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/IRateUsConfiguration.h"
#include "game/metagame/progress/IActivityStatsProvider.h"
#include "game/metagame/services/IRateUsStateService.h"
#include "game/services/review/ICustomReviewScreenService.h"
#include "game/services/review/IRateUsService.h"
#include "game/services/review/ReviewService.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/rateUs/RateUsPopupViewModel.h"
#include "game/units/player/IHeroRules.h"

namespace game {
namespace {

/// Asks only once, whatever the answer, and not in the middle of a fight or another activity: then it asks after the
/// next one. Only players who like the game are sent to the store.
class RateUsService final : public Implements<IRateUsService> {
public:
    RateUsService(IRateUsConfiguration* rateUsConfiguration, IRateUsStateService* rateUsStateService,
                  IReviewService* reviewService, IActivityStatsProvider* activityStatsProvider,
                  IGameFeaturesConfiguration* gameFeaturesConfiguration,
                  ICustomReviewScreenService* customReviewScreenService, IHeroRules* heroRules)
        : _rateUsConfiguration(rateUsConfiguration),
          _rateUsStateService(rateUsStateService),
          _reviewService(reviewService),
          _activityStatsProvider(activityStatsProvider),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _customReviewScreenService(customReviewScreenService),
          _heroRules(heroRules) {}

    Task<bool> TryShowRateUs() override {
        constexpr int Good = 4;  // stars
        // Nothing is marked on this way out, so a later call can still ask.
        if (!CanShow()) co_return false;
        if (auto info = DevLogs::Info()) info.Log("Request rate us");
        // Stays true when the custom screen is off, so the store request then follows directly.
        bool isLiked = true;
        if (_gameFeaturesConfiguration->CustomRateScreenEnabled()) {
            const CustomReviewResponse response = co_await _customReviewScreenService->RequestReviewAsync();
            // 4 stars sent count as liked, 3 stars sent do not, and neither does a closed popup.
            isLiked = response.IsRateSent && response.Stars >= Good;
        }
        if (isLiked) _reviewService->Request();
        // Reached after a low rating or a closed popup too. The store request above is not
        // awaited, so its outcome has no influence here.
        _rateUsStateService->SendRating();
        co_return true;
    }

private:
    bool CanShow() const {
        // The number passed as a level is the count of completed activities.
        return !_rateUsStateService->IsRatingSend() && _heroRules->May(HeroAct::ReadInPeace) &&
               _rateUsConfiguration->ShouldShowAfterLevel(_activityStatsProvider->GetCompletedActivityCount());
    }

    IRateUsConfiguration* _rateUsConfiguration;
    IRateUsStateService* _rateUsStateService;
    IReviewService* _reviewService;
    IActivityStatsProvider* _activityStatsProvider;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    ICustomReviewScreenService* _customReviewScreenService;
    IHeroRules* _heroRules;
};

// Shows the star popup and waits for the player. One popup and one response object are reused,
// while each request gets its own task source.
class CustomReviewScreenService final : public Implements<ICustomReviewScreenService, INeedInitialize> {
public:
    explicit CustomReviewScreenService(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}

    void Initialize() override {
        _rateUsScreen = _windowProvider->GetPopup<RateUsPopupViewModel>(true);
        _rateUsScreen->Close.AddListener({this, &CustomReviewScreenService::OnClose});
        _rateUsScreen->Send.AddListener({this, &CustomReviewScreenService::OnSend});
    }
    Task<CustomReviewResponse> RequestReviewAsync() override {
        // Replaced before the popup appears, because the old source is already completed after an
        // earlier request and a quick answer must reach the new one.
        _answer = TaskSource<bool>();
        _rateUsScreen->TryShow().Execute(nullptr);
        _response.IsRateSent = co_await _answer.GetTask();
        co_return _response;
    }

private:
    void OnClose() { _answer.TrySetResult(false); }
    void OnSend() {
        // Must precede TrySetResult, which may let RequestReviewAsync go on and return the
        // response.
        _response.Stars = _rateUsScreen->Star;
        _answer.TrySetResult(true);
    }

    IWindowProvider* _windowProvider;
    RateUsPopupViewModel* _rateUsScreen = nullptr;
    // After a close, Stars still holds the number of an earlier send, so it means something only
    // while IsRateSent is true.
    CustomReviewResponse _response;
    TaskSource<bool> _answer;
};

}  // namespace

BINDING(RateUsService) { builder.BindInterfacesTo<RateUsService>(); }
BINDING(CustomReviewScreenService) { builder.BindInterfacesTo<CustomReviewScreenService>().AsSelf(); }

}  // namespace game
