#pragma once
#include "engine/base/Delegate.h"
#include "engine/base/Event.h"

namespace game {
using namespace engine;

/// Pauses the game, and lets it go on. Requests are stacked: a reset restores the one before.
class ITimeScaleService {
public:
    virtual ~ITimeScaleService() = default;
    virtual Event<>& OnTimeScaleChanged() = 0;
    virtual void ResetTimeScale() = 0;
    /// Within that many seconds of real time. The change ends when `cancellation` answers true; it may be empty.
    virtual void ResetTimeScale(float unfreezeDuration, Delegate<bool()> cancellation) = 0;
    virtual void SetTimeScale(float timeScaleTarget) = 0;
    virtual void SetTimeScale(float freezeDuration, float timeScaleTarget, Delegate<bool()> cancellation) = 0;
};

}  // namespace game
