/*
 * Plays a whole ad within one call: the callbacks of the preset result run in the order a real ad
 * would cause, all before the method returns.
 */
#include "game/services/ads/MockAdsProvider.h"

namespace game {

void MockAdsProvider::Initialize(Delegate<void(bool)> action) {
    // Only NotInitialized makes the start fail. With NoInternet, for example, the start goes well
    // and the later requests fail.
    const bool isWell = _showAdResult != ShowAdResult::NotInitialized;
    action(isWell);
    _isInitialized = isWell;
}

ShowAdResult MockAdsProvider::ShowInterstitial(AdEvent onShow, AdEvent onClose, AdFailed onFail,
                                               const InterstitialPlacementName&) {
    if (_showAdResult == ShowAdResult::Success) {
        onShow("");
        onClose("");
    } else {
        onFail("", NameOf(_showAdResult));
    }
    return _showAdResult;
}

ShowAdResult MockAdsProvider::ShowRewarded(AdEvent onShow, AdEvent onComplete, Delegate<void()> onClosed,
                                           AdFailed onFail, const std::string&) {
    if (_showAdResult == ShowAdResult::Success) {
        // The reward comes before the close, and the unit is empty, as no real ad stands behind
        // it.
        onShow("");
        onComplete("");
        onClosed();
    } else {
        onFail("", NameOf(_showAdResult));
    }
    return _showAdResult;
}

}  // namespace game
