/*
 * Asks for a store review in two steps, a request that can fail and a launch that follows only its
 * success, and tells the callback how the request went.
 */
#include "game/services/review/ReviewService.h"

#include "engine/base/Log.h"
#include "engine/program/Application.h"
#include "engine/services/StoreReview.h"
#include "game/common/Binding.h"

namespace game {

BINDING(GPSReviewService) { builder.Bind<IReviewService, GPSReviewService>(); }

void GPSReviewService::Request(Delegate<void(bool)> callback) {
    if (Application::HasNetwork()) Ask(std::move(callback)).Forget();
}

Task<> GPSReviewService::Ask(Delegate<void(bool)> callback) {
    bool isWell = true;
    try {
        co_await StoreReview::Current().Request();
    } catch (const std::exception&) {
        isWell = false;
    }
    // Called before the launch, so true means that the request worked, not that the player has
    // reviewed.
    callback(isWell);
    if (isWell) StoreReview::Current().Launch();
}

void MockReviewService::Request(Delegate<void(bool)> callback) {
    Log::Info("MockReviewService was called");
    callback(true);
}

}  // namespace game
