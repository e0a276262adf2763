#include "engine/base/Math.h"
#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Waits.h"
#include "game/activities/quicktime/AbstractQteStep.h"
#include "game/activities/quicktime/QuickTimeEventConfiguration.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/quickTimeEvents/QuickTimeEventsPopupViewModel.h"

namespace game {
namespace {

/// A button that must be pressed in time. It runs in real time, so that pausing the game gains nothing.
class AbstractQteButtonStep : public AbstractQteStep {
public:
    float Impact() const override { return 1; }

protected:
    AbstractQteButtonStep(const AbstractQteButtonConfiguration& config, IWindowProvider* windowProvider)
        : _config(config), _windowProvider(*windowProvider) {}

    virtual Subscription Listen(QTEButtonViewModel& button) = 0;
    virtual float FillSpeed() const = 0;  // per second
    virtual bool HasTimeLimit() const { return true; }
    virtual bool EndsWhenFull() const { return true; }
    virtual bool IsTapped() const = 0;  // false: held

    /// Returns false if this ended the step.
    bool SetFill(float fill) {
        _fill = Clamp01(fill);
        SetProgress(_fill);
        if (_fill < 1 || !EndsWhenFull()) return true;
        Finish(true);
        return false;
    }
    float Fill() const { return _fill; }

    void OnStart() override {
        _fill = 0;
        _hide.Stop();
        RemoveButton();
        AddButton();
        _listening = Listen(*_button);
        _decay = Decay();
        _decay.Start(*this);
    }
    void OnStop() override {
        _listening.End();
        _decay.Stop();
        if (_button == nullptr) return;
        _button->IsActiveTap.SetValue(false);
        _hide.Stop();
        _hide = Hide();
        _hide.Start(*this);
    }

private:
    QuickTimeEventsPopupViewModel& Popup() { return *_windowProvider.GetPopup<QuickTimeEventsPopupViewModel>(); }
    void AddButton() {
        _button = MakeShared<QTEButtonViewModel>();
        _button->Position.SetValue(_config.screenSpacePosition);
        _button->Visibility.SetValue(1);
        _button->IsActiveTap.SetValue(IsTapped());
        _button->Icon.SetValue(_config.icon);
        Popup().Buttons.Add(_button);
    }
    void RemoveButton() {
        if (_button != nullptr) Popup().Buttons.Remove(_button);
        _button = nullptr;
    }
    Routine Decay() {
        for (float time = 0; !HasTimeLimit() || time < _config.maxDuration;) {
            _button->Progress.SetValue(_fill);
            co_await NextFrame{};
            time += Clock::RealDelta();
            if (!SetFill(_fill + Clock::RealDelta() * FillSpeed())) co_return;
        }
        Finish(false);
    }
    void Finish(bool isSuccess) {
        OnStop();
        _button->Progress.SetValue(isSuccess ? 1 : 0);
        _button->PlayCompleteAnimation.Execute(isSuccess);
        End(isSuccess);
    }
    Routine Hide() {
        co_await Seconds{_config.hideDelay};
        const float start = Clock::Time();
        while (Clock::Time() - start < _config.hideDuration) {
            _button->Visibility.SetValue(1 - (Clock::Time() - start) / _config.hideDuration);
            co_await NextFrame{};
        }
        RemoveButton();
    }

    const AbstractQteButtonConfiguration& _config;
    IWindowProvider& _windowProvider;
    std::shared_ptr<QTEButtonViewModel> _button;  // until it has faded out
    Subscription _listening;
    Routine _decay, _hide;
    float _fill = 0;
};

class QteButtonStep final : public AbstractQteButtonStep {
public:
    QteButtonStep(const QteButtonStepConfiguration& config, IWindowProvider* windowProvider)
        : AbstractQteButtonStep(config, windowProvider), _config(config) {}

protected:
    Subscription Listen(QTEButtonViewModel& button) override {
        const ActionCommand::Listener tap{this, [this] { SetFill(Fill() + _config.oneTapFillAmount); }};
        button.Click.AddListener(tap);
        return Subscription([&button, tap] { button.Click.RemoveListener(tap); });
    }
    float FillSpeed() const override { return -_config.decaySpeed; }
    bool IsTapped() const override { return true; }

private:
    const QteButtonStepConfiguration& _config;
};
const QteSteps::Kind<QteButtonStepConfiguration, QteButtonStep> s_button;

class QteHoldButtonStep final : public AbstractQteButtonStep {
public:
    QteHoldButtonStep(const QteHoldButtonStepConfiguration& config, IWindowProvider* windowProvider)
        : AbstractQteButtonStep(config, windowProvider), _config(config) {}

protected:
    Subscription Listen(QTEButtonViewModel& button) override {
        _isButtonHold = false;
        const NotifyCommand<QTEButtonState>::Listener hold{
            this, [this](QTEButtonState state) { _isButtonHold = state == QTEButtonState::Hold; }};
        button.SetButtonState.AddListener(hold);
        return Subscription([&button, hold] { button.SetButtonState.RemoveListener(hold); });
    }
    float FillSpeed() const override { return _isButtonHold ? _config.increaseSpeed : -_config.decaySpeed; }
    bool HasTimeLimit() const override { return _config.maxDuration > 0; }
    bool EndsWhenFull() const override { return !_config.ignoreComplete; }
    bool IsTapped() const override { return false; }

private:
    const QteHoldButtonStepConfiguration& _config;
    bool _isButtonHold = false;
};
const QteSteps::Kind<QteHoldButtonStepConfiguration, QteHoldButtonStep> s_holdButton;

}  // namespace
}  // namespace game
