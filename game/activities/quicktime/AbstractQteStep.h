#pragma once
#include "engine/container/Implements.h"
#include "game/activities/quicktime/IQuickTimeEvent.h"
#include "game/common/KindRegistry.h"

namespace game {

class AbstractQteStep : public Implements<IQuickTimeEventStep> {
public:
    QuickTimeEventStepState State() const override { return _state; }
    float Impact() const override { return 0; }
    IReadOnlyReactiveProperty<float>& Progress() override { return _progress; }
    Event<>& OnComplete() override { return _onComplete; }
    void Start() override {
        _state = QuickTimeEventStepState::Running;
        OnStart();
    }
    void Stop() override { OnStop(); }

protected:
    virtual void OnStart() = 0;
    virtual void OnStop() = 0;
    void SetProgress(float progress) { _progress.SetValue(progress); }
    void End(bool isSuccess) {
        _state = isSuccess ? QuickTimeEventStepState::Complete : QuickTimeEventStepState::Failed;
        _onComplete();
    }

private:
    QuickTimeEventStepState _state = QuickTimeEventStepState::Running;
    ReactiveProperty<float> _progress;
    Event<> _onComplete;
};

/// In each step's source file:
///   static const QteSteps::Kind<QteWaitStepConfiguration, QteWaitStep> s_kind;
using QteSteps = KindRegistry<IQuickTimeEventStepConfiguration, IQuickTimeEventStep>;

}  // namespace game
