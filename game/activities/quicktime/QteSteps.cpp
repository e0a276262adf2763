#include <algorithm>

#include "engine/loop/Routine.h"
#include "engine/loop/Waits.h"
#include "game/activities/quicktime/AbstractQteStep.h"
#include "game/activities/quicktime/QuickTimeEventConfiguration.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"

namespace game {
namespace {

/// Several steps at once. If one fails, all fail.
class QteParallelSteps final : public AbstractQteStep {
public:
    QteParallelSteps(const QteParallelStepsConfiguration& config, IQuickTimeEventStepsFactory* stepsFactory) {
        for (const auto& stepConfig : config.parallelSteps) {
            std::shared_ptr<IQuickTimeEventStep> step = stepsFactory->Build(*stepConfig);
            if (step == nullptr) continue;
            _steps.push_back(step);
            _progressListeners.Add(step->Progress().SubscribeToChanges({this, [this](const float&) { Sum(); }}));
        }
    }
    float Impact() const override {
        float impact = 0;
        for (const auto& step : _steps) impact += step->Impact();
        return impact;
    }

protected:
    void OnStart() override {
        _completeListeners.Clear();
        for (const auto& step : _steps) {
            _completeListeners.Add(step->OnComplete().Subscribe({this, &QteParallelSteps::StepCompleted}));
        }
        for (const auto& step : _steps) {
            if (State() != QuickTimeEventStepState::Running) break;  // one of them failed immediately
            step->Start();
        }
    }
    void OnStop() override {
        _completeListeners.Clear();
        for (const auto& step : _steps) step->Stop();
    }

private:
    void Sum() {
        float progress = 0;
        for (const auto& step : _steps) progress += step->Progress().Value();
        SetProgress(progress);
    }
    void StepCompleted() {
        const auto is = [](QuickTimeEventStepState state) {
            return [state](const auto& step) { return step->State() == state; };
        };
        if (std::any_of(_steps.begin(), _steps.end(), is(QuickTimeEventStepState::Failed))) {
            OnStop();
            End(false);
        } else if (std::all_of(_steps.begin(), _steps.end(), is(QuickTimeEventStepState::Complete))) {
            _completeListeners.Clear();
            End(true);
        }
    }

    std::vector<std::shared_ptr<IQuickTimeEventStep>> _steps;
    Subscriptions _progressListeners, _completeListeners;
};
const QteSteps::Kind<QteParallelStepsConfiguration, QteParallelSteps> s_parallel;

class AbstractQteTimedStep : public AbstractQteStep {
protected:
    explicit AbstractQteTimedStep(float duration) : _duration(duration) {}
    void OnStart() override {
        _wait = Wait();
        _wait.Start(*this);
    }
    void OnStop() override { _wait.Stop(); }

private:
    Routine Wait() {
        co_await Seconds{_duration};
        End(true);
    }

    float _duration;  // s
    Routine _wait;
};

class QteWaitStep final : public AbstractQteTimedStep {
public:
    explicit QteWaitStep(const QteWaitStepConfiguration& config) : AbstractQteTimedStep(config.duration) {}
};
const QteSteps::Kind<QteWaitStepConfiguration, QteWaitStep> s_wait;

class QteShowVignetteStep final : public AbstractQteTimedStep {
public:
    QteShowVignetteStep(const QteShowVignetteStepConfig& config, SignalBus* signalBus)
        : AbstractQteTimedStep(config.blinkConfig.duration), _config(config), _signalBus(*signalBus) {}

protected:
    void OnStart() override {
        _signalBus.Fire(ShowVignetteSignal{&_config.blinkConfig});
        AbstractQteTimedStep::OnStart();
    }

private:
    const QteShowVignetteStepConfig& _config;
    SignalBus& _signalBus;
};
const QteSteps::Kind<QteShowVignetteStepConfig, QteShowVignetteStep> s_vignette;

}  // namespace
}  // namespace game
