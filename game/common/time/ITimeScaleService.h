#pragma once
#include "engine/base/Delegate.h"
#include "engine/base/Event.h"

namespace game {
using namespace engine;

/// Pauses and resumes the game. Requests are stacked: a reset restores the previous one.
class ITimeScaleService {
public:
    virtual ~ITimeScaleService() = default;
    virtual Event<>& OnTimeScaleChanged() = 0;
    virtual void ResetTimeScale() = 0;
    /// Takes this many real seconds. The change is cancelled when `cancellation` returns true; it may be empty.
    virtual void ResetTimeScale(float unfreezeDuration, Delegate<bool()> cancellation) = 0;
    virtual void SetTimeScale(float timeScaleTarget) = 0;
    virtual void SetTimeScale(float freezeDuration, float timeScaleTarget, Delegate<bool()> cancellation) = 0;
};

}  // namespace game
