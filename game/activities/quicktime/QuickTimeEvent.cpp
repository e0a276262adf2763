#include "game/activities/quicktime/QuickTimeEvent.h"

namespace game {

QuickTimeEvent::QuickTimeEvent(std::vector<std::shared_ptr<IQuickTimeEventStep>> steps) : _steps(std::move(steps)) {
    for (const std::shared_ptr<IQuickTimeEventStep>& step : _steps) {
        _progressListeners.Add(step->Progress().SubscribeToChanges({this, [this](const float&) { UpdateProgress(); }}));
        _maxProgress += step->Impact();
    }
}

void QuickTimeEvent::UpdateProgress() {
    float progress = 0;
    for (const std::shared_ptr<IQuickTimeEventStep>& step : _steps)
        progress += step->Impact() * step->Progress().Value();
    _progress.SetValue(_maxProgress > 0 ? progress / _maxProgress : 0);
}

void QuickTimeEvent::Start() {
    _currentStepIndex = 0;
    StartCurrentStep();
}

void QuickTimeEvent::StartCurrentStep() {
    if (_currentStepIndex >= _steps.size()) {
        _onComplete();
        return;
    }
    IQuickTimeEventStep& step = *_steps[_currentStepIndex];
    _current = step.OnComplete().Subscribe({this, &QuickTimeEvent::StepCompleted});
    step.Start();
}

void QuickTimeEvent::StepCompleted() {
    _current.End();
    if (_steps[_currentStepIndex]->State() == QuickTimeEventStepState::Failed) {
        _onFailed();
        return;
    }
    ++_currentStepIndex;
    StartCurrentStep();
}

void QuickTimeEvent::Stop() {
    for (std::size_t i = 0; i < _steps.size() && i <= _currentStepIndex; ++i) _steps[i]->Stop();
}

}  // namespace game
