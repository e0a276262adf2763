#pragma once
#include "engine/base/Delegate.h"
#include "engine/base/Lifetime.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IAdsService;

/// Reports whether an ad is ready: at once, and on every change until it is released. Made with MakeShared.
class AdsReadinessWrapper final : public Lifetime {
public:
    AdsReadinessWrapper(IAdsService& adsService, bool checkRewarded, Delegate<void(bool)> stateChangeCallback);
    bool IsRewardedReady() const;
    bool IsInterstitialReady() const;

private:
    bool IsReady() const { return _checkRewarded ? IsRewardedReady() : IsInterstitialReady(); }
    Task<> Watch();

    IAdsService& _adsService;
    bool _checkRewarded;
    Delegate<void(bool)> _stateChangeCallback;
    bool _currentAdsState = false;
};

}  // namespace game
