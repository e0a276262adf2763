#include "game/ui/services/AdsReadinessWrapper.h"

#include "engine/loop/Waits.h"
#include "game/metagame/services/IAdsService.h"

namespace game {

AdsReadinessWrapper::AdsReadinessWrapper(IAdsService& adsService, bool checkRewarded,
                                         Delegate<void(bool)> stateChangeCallback)
    : _adsService(adsService), _checkRewarded(checkRewarded), _stateChangeCallback(std::move(stateChangeCallback)) {
    _currentAdsState = IsReady();
    _stateChangeCallback(_currentAdsState);
    Watch().Forget();
}

bool AdsReadinessWrapper::IsRewardedReady() const { return _adsService.IsRewardedReady(); }
bool AdsReadinessWrapper::IsInterstitialReady() const { return _adsService.IsInterstitialReady(); }

Task<> AdsReadinessWrapper::Watch() {
    for (;;) {
        co_await NextUpdate{};
        if (IsReady() == _currentAdsState) continue;
        _currentAdsState = !_currentAdsState;
        _stateChangeCallback(_currentAdsState);
    }
}

}  // namespace game
