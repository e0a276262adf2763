/*
 * Keeps the requested time scales on a stack and runs at most one gradual change. The stack
 * changes as soon as a request arrives, even if the clock takes longer to follow.
 */
#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"
#include "game/common/time/ITimeScaleService.h"

namespace game {

class TimeScaleService final : public Implements<ITimeScaleService> {
public:
    Event<>& OnTimeScaleChanged() override { return _onTimeScaleChanged; }
    void ResetTimeScale() override;
    void ResetTimeScale(float unfreezeDuration, Delegate<bool()> cancellation) override;
    void SetTimeScale(float timeScaleTarget) override;
    void SetTimeScale(float freezeDuration, float timeScaleTarget, Delegate<bool()> cancellation) override;

private:
    void Push(float value);
    // Returns the scale to go back to, or 1 when nothing is stacked.
    float Pop();
    void ChangeAtOnce(float value);
    void ChangeSlowly(float duration, float target, Delegate<bool()> cancellation);
    Routine Change(float duration, float target, Delegate<bool()> cancellation);

    Event<> _onTimeScaleChanged;
    // Shared by all changes, so a new request stops the one in progress.
    Routine _timeScaleRoutine;
    std::vector<float> _timeScales;  // to restore, next one last
    float _previousValue = 1;        // the latest requested value
};

}  // namespace game
