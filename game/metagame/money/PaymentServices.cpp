/*
 * Pays a price and, if that fails, tries to earn a token by showing an ad and then pays once more.
 * PaymentService asks the price service first, PaymentCurrencyEarnService lets only resource
 * prices through, and PaymentResourceEarnService chooses the ad by the price's first resource. The
 * ad's callbacks grant the token and complete a task, which lets the waiting payment go on.
 */
#include "game/metagame/money/PaymentServices.h"

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/IPriceService.h"
#include "game/metagame/money/IResourceFlowMediator.h"
#include "game/metagame/services/IAdsService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(PaymentService) { builder.BindInterfacesTo<PaymentService>(); }
BINDING(PaymentCurrencyEarnService) { builder.BindInterfacesTo<PaymentCurrencyEarnService>(); }
BINDING(PaymentResourceEarnService) { builder.BindInterfacesTo<PaymentResourceEarnService>(); }

// ---- paying

Task<PayResponse> PaymentService::TryPay(std::shared_ptr<const IPrice> price, PaymentMetaData paymentMetaData) {
    PayResponse response = _priceService->TryPay(*price);
    if (response.ResponseState == ResponseState::Success) {
        _resourceFlowMediator->RecordPayment(*price, paymentMetaData.TransactionData);
        co_return response;
    }
    // Waits here until the ad has ended, or gets false without an ad if the price can't be earned
    // that way.
    if (const bool isEarned = co_await _paymentCurrencyEarnService->TryEarnCurrency(price, paymentMetaData)) {
        // One ad brings one token. With no tokens and a price of 3, this second attempt is still
        // short, and the earned token stays with the player.
        response = _priceService->TryPay(*price);
    }
    // If nothing was earned, this is still the first answer, with the resource that was short.
    co_return response;
}

Task<bool> PaymentCurrencyEarnService::TryEarnCurrency(std::shared_ptr<const IPrice> price,
                                                       PaymentMetaData paymentMetaData) {
    auto resourcePrice = std::dynamic_pointer_cast<const ResourcePrice>(price);
    // Prices of other kinds have no resource list to earn from.
    if (resourcePrice == nullptr) co_return false;
    co_return co_await _paymentResourceEarnService->TryEarnResource(resourcePrice, paymentMetaData);
}

// ---- earning through ads

Task<bool> PaymentResourceEarnService::TryEarnResource(std::shared_ptr<const ResourcePrice> resourcePrice,
                                                       PaymentMetaData paymentMetaData) {
    if (resourcePrice->Resources.empty()) co_return false;
    const IResource* resource = resourcePrice->Resources[0].get();
    // Neither kind of cash can be earned with an ad. False makes the payment end with its first
    // answer.
    if (dynamic_cast<const Cash*>(resource) != nullptr) co_return false;
    if (dynamic_cast<const SafeCash*>(resource) != nullptr) co_return false;
    if (dynamic_cast<const AdToken*>(resource) != nullptr) co_return co_await EarnWithRewarded(paymentMetaData);
    if (dynamic_cast<const InterstitialAdToken*>(resource) != nullptr) {
        co_return co_await EarnWithInterstitial(paymentMetaData);
    }
    // Other kinds of resource are an error and not a plain false, so a new kind that comes first
    // in a price needs a branch above.
    throw ArgumentOutOfRangeError("Specified argument was out of the range of valid values.", "resource");
}

// Fetches the state when the ad calls back and not before it is shown, so the token goes into the
// state that is current by then. The token type can't be deduced and has to be named in the call.
template <class Token> void PaymentResourceEarnService::Grant(const PaymentMetaData& paymentMetaData) {
    Game game(_gameStateStorage->Get());
    const std::shared_ptr<IContent> content = std::make_shared<ResourceContent>(std::make_shared<Token>(1));
    _contentService->ApplyContent(game, content, paymentMetaData.TransactionData);
}

// Only the first callback counts. An ad that is never shown doesn't call back.
Task<bool> PaymentResourceEarnService::EarnWithRewarded(const PaymentMetaData& paymentMetaData) {
    // Shared because the callbacks can run after this method has returned; each one keeps the
    // source alive.
    auto earned = std::make_shared<TaskSource<bool>>();
    const std::string placement = paymentMetaData.AdPlacement;
    // Reported before the ad is requested, so attempts that fail to show are counted too.
    Analytics::AdWatchTriggered(placement, true, _adsService->IsRewardedReady());
    const ShowAdResult result =
        _adsService->ShowRewarded({this,
                                   [this, earned, paymentMetaData](const std::string& adUnitId) {
                                       Analytics::AdWatched(adUnitId, paymentMetaData.AdPlacement, true);
                                       // The token must be granted before the task completes,
                                       // because completing it can resume the payment, which then
                                       // tries to take the token.
                                       Grant<AdToken>(paymentMetaData);
                                       earned->TrySetResult(true);
                                   }},
                                  {this, [earned] { earned->TrySetResult(false); }},
                                  {this,
                                   [earned, placement](const std::string& adUnitId, const std::string& reason) {
                                       Analytics::AdWatchFailed(adUnitId, placement, true, reason);
                                       earned->TrySetResult(false);
                                   }},
                                  placement);
    // Without this, the payment would wait forever for an ad that was not shown.
    if (result != ShowAdResult::Success) earned->TrySetResult(false);
    return earned->GetTask();
}

// Works like EarnWithRewarded, but grants the other token and has no callback for an ad that ends
// without a reward: it is either watched or failed.
Task<bool> PaymentResourceEarnService::EarnWithInterstitial(const PaymentMetaData& paymentMetaData) {
    auto earned = std::make_shared<TaskSource<bool>>();
    const std::string placement = paymentMetaData.AdPlacement;
    Analytics::AdWatchTriggered(placement, false, _adsService->IsInterstitialReady());
    // The ads service gets a placement name derived for interstitials, while the statistics use
    // the plain one.
    const ShowAdResult result =
        _adsService->ShowInterstitial({this,
                                       [this, earned, paymentMetaData](const std::string& adUnitId) {
                                           Analytics::AdWatched(adUnitId, paymentMetaData.AdPlacement, false);
                                           // Granted before the task completes, for the same
                                           // reason as with rewarded ads.
                                           Grant<InterstitialAdToken>(paymentMetaData);
                                           earned->TrySetResult(true);
                                       }},
                                      {this,
                                       [earned, placement](const std::string& adUnitId, const std::string& reason) {
                                           Analytics::AdWatchFailed(adUnitId, placement, false, reason);
                                           earned->TrySetResult(false);
                                       }},
                                      InterstitialPlacementName(placement), true);
    if (result != ShowAdResult::Success) earned->TrySetResult(false);
    return earned->GetTask();
}

}  // namespace game
