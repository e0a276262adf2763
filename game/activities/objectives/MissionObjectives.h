#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/container/Implements.h"
#include "game/activities/objectives/IMissionObjective.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class ProgressBarPopupConfigModifier;

/// A line below the main task.
class ISubtaskMessageObjective {
public:
    virtual ~ISubtaskMessageObjective() = default;
    virtual Event<>& OnUpdated() = 0;
    virtual const LocalizationId& MessageId() const = 0;
    virtual const std::vector<std::string>& Parameters() const = 0;  // inserted into the text
    virtual bool IsComplete() const = 0;
    virtual bool IsVisible() const = 0;
};
class DynamicSubtaskMessageObjective final : public Implements<ISubtaskMessageObjective> {
public:
    DynamicSubtaskMessageObjective(LocalizationId messageId, std::vector<std::string> parameters)
        : _messageId(messageId), _parameters(std::move(parameters)) {}
    Event<>& OnUpdated() override { return _onUpdated; }
    const LocalizationId& MessageId() const override { return _messageId; }
    const std::vector<std::string>& Parameters() const override { return _parameters; }
    bool IsComplete() const override { return _isComplete; }
    bool IsVisible() const override { return _isVisible; }
    void SetParameters(std::vector<std::string> parameters) {
        _parameters = std::move(parameters);
        _onUpdated();
    }
    void SetCompleteState(bool isComplete) { Change(_isComplete, isComplete); }
    void SetVisibility(bool isVisible) { Change(_isVisible, isVisible); }

private:
    void Change(bool& flag, bool state) {
        if (std::exchange(flag, state) != state) _onUpdated();
    }

    LocalizationId _messageId;
    std::vector<std::string> _parameters;
    bool _isComplete = false, _isVisible = false;
    Event<> _onUpdated;
};

/// The line with the main task.
class StaticMessageObjective final : public Implements<IMissionObjective> {
public:
    using SubTaskList = std::vector<std::shared_ptr<ISubtaskMessageObjective>>;

    explicit StaticMessageObjective(LocalizationId messageId, SubTaskList subTasks = {});
    Event<>& OnUpdated() override { return _onUpdated; }
    bool IsComplete() const { return _isComplete; }
    bool IsVisible() const { return _isVisible; }
    StaticMessageObjective& SetCompleteState(bool isComplete) { return Change(_isComplete, isComplete); }
    StaticMessageObjective& SetVisibility(bool isVisible) { return Change(_isVisible, isVisible); }

    LocalizationId MessageId;
    SubTaskList SubTasks;

private:
    void HandleUpdate() { _onUpdated(); }
    StaticMessageObjective& Change(bool& flag, bool state) {
        if (std::exchange(flag, state) != state) _onUpdated();
        return *this;
    }

    bool _isComplete = false, _isVisible = false;
    Event<> _onUpdated;
};

/// A progress bar, for instance for the time left.
class ProgressionObjective final : public Implements<IMissionObjective> {
public:
    using ProgressToText = Delegate<std::string(float)>;

    explicit ProgressionObjective(ProgressToText progressText,
                                  std::shared_ptr<ProgressBarPopupConfigModifier> configModifier = nullptr)
        : _progressText(std::move(progressText)), _configModifier(std::move(configModifier)) {}
    Event<>& OnUpdated() override { return _onUpdated; }
    Event<bool>& OnSetVisibility() { return _onSetVisibility; }
    Event<bool>& OnClockModeEnable() { return _onClockModeEnable; }
    const ProgressBarPopupConfigModifier* ConfigModifier() const { return _configModifier.get(); }  // or nullptr

    std::string ProgressText() const { return _progressText(_progress); }
    float Progress() const { return _progress; }  // 0 to 1
    void SetProgress(float progress) {
        _progress = progress;
        _onUpdated();
    }
    bool IsVisible() const { return _isVisible; }
    void SetIsVisible(bool isVisible) { Change(_isVisible, isVisible, _onSetVisibility); }
    bool IsClockModeEnabled() const { return _isClockModeEnabled; }
    void SetIsClockModeEnabled(bool isEnabled) { Change(_isClockModeEnabled, isEnabled, _onClockModeEnable); }

private:
    void Change(bool& flag, bool state, const Event<bool>& changed) {
        if (std::exchange(flag, state) == state) return;
        _onUpdated();
        changed(state);
    }

    ProgressToText _progressText;
    std::shared_ptr<ProgressBarPopupConfigModifier> _configModifier;
    float _progress = 0;
    bool _isVisible = false, _isClockModeEnabled = false;
    Event<> _onUpdated;
    Event<bool> _onSetVisibility, _onClockModeEnable;
};

/// A plain number.
class CounterObjective final : public Implements<IMissionObjective> {
public:
    Event<>& OnUpdated() override { return _onUpdated; }
    Event<bool>& OnSetVisibility() { return _onSetVisibility; }
    std::string CounterText() const;
    float Counter() const { return _counter; }
    void SetCounter(float counter) {
        _counter = counter;
        _onUpdated();
    }
    bool IsVisible() const { return _isVisible; }
    void SetIsVisible(bool isVisible) {
        if (std::exchange(_isVisible, isVisible) == isVisible) return;
        _onUpdated();
        _onSetVisibility(isVisible);
    }

private:
    float _counter = 0;
    bool _isVisible = false;
    Event<> _onUpdated;
    Event<bool> _onSetVisibility;
};

}  // namespace game
