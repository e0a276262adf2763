#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

/// Covers the screen for a while.
class IFadePopupService {
public:
    virtual ~IFadePopupService() = default;
    virtual Task<> ShowAsync(float minimalDuration) = 0;  // s
    virtual Task<> ShowWithDelayAsync(float delay, float minimalDuration, CancellationToken cancellationToken) = 0;
    virtual Task<> HideAsync(float minimalDuration) = 0;
    virtual void HideImmediately() = 0;
};

}  // namespace game
