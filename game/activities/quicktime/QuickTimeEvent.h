#pragma once
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/quicktime/IQuickTimeEvent.h"

namespace game {

/// Plays steps one after the other until one fails.
class QuickTimeEvent final : public Implements<IQuickTimeEvent, IDisposable> {
public:
    explicit QuickTimeEvent(std::vector<std::shared_ptr<IQuickTimeEventStep>> steps);
    Event<>& OnComplete() override { return _onComplete; }
    Event<>& OnFailed() override { return _onFailed; }
    IReadOnlyReactiveProperty<float>& Progress() override { return _progress; }
    void Start() override;
    void Stop() override;
    void Dispose() override { _progressListeners.Clear(); }

private:
    void StartCurrentStep();
    void StepCompleted();
    void UpdateProgress();

    Event<> _onComplete, _onFailed;
    std::vector<std::shared_ptr<IQuickTimeEventStep>> _steps;
    std::size_t _currentStepIndex = 0;
    Subscription _current;
    Subscriptions _progressListeners;
    ReactiveProperty<float> _progress;
    float _maxProgress = 0;  // sum of all steps' impacts
};

}  // namespace game
