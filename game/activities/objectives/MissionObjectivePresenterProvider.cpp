#include "game/activities/objectives/MissionObjectivePresenterProvider.h"

#include <functional>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "game/activities/objectives/MissionObjectives.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/ui/services/IProgressBarPopupController.h"
#include "game/ui/services/ProgressBarPopupConfigModifier.h"

namespace game {

BINDING(MissionObjectivePresenterProvider) {
    builder.Bind<IMissionObjectivePresenterProvider, MissionObjectivePresenterProvider>();
}

namespace {

/// Keeps one objective on the screen up to date.
class ObjectiveMediator : public Lifetime {
public:
    virtual ~ObjectiveMediator() = default;
    virtual void Remove() = 0;  // removes it from the screen
};
using MediatorFactory = std::function<Owned<ObjectiveMediator>(const std::shared_ptr<IMissionObjective>& objective)>;

class StaticMessageObjectiveMediator final : public ObjectiveMediator {
public:
    StaticMessageObjectiveMediator(std::shared_ptr<StaticMessageObjective> objective, IWindowProvider& windowProvider)
        : _objective(std::move(objective)), _popup(*windowProvider.GetPopup<MissionTasksPopupViewModel>(true)) {
        for (std::size_t i = 0; i <= _objective->SubTasks.size(); ++i) {
            auto line = MakeShared<MissionTaskViewModel>();
            line->IsSubtask.SetValue(i > 0);
            _lines.push_back(line);
            _popup.Tasks.Add(line);
        }
        _objective->OnUpdated().Add({this, &StaticMessageObjectiveMediator::UpdateView});
        UpdateView();
    }
    void Remove() override {
        for (const std::shared_ptr<MissionTaskViewModel>& line : _lines) _popup.Tasks.Remove(line);
    }

private:
    void UpdateView() {
        MissionTaskViewModel& main = *_lines[0];
        main.IsComplete.SetValue(_objective->IsComplete());
        main.IsVisible.SetValue(_objective->IsVisible());
        main.TextId.SetValue(_objective->MessageId.Text());
        for (std::size_t i = 1; i < _lines.size(); ++i) {
            const ISubtaskMessageObjective& subTask = *_objective->SubTasks[i - 1];
            _lines[i]->IsComplete.SetValue(subTask.IsComplete());
            _lines[i]->IsVisible.SetValue(subTask.IsVisible());
            _lines[i]->TextId.SetValue(subTask.MessageId().Text());
            _lines[i]->TextParameters.SetValue(subTask.Parameters());
        }
    }

    std::shared_ptr<StaticMessageObjective> _objective;
    MissionTasksPopupViewModel& _popup;
    std::vector<std::shared_ptr<MissionTaskViewModel>> _lines;  // the main task first
};

class ProgressionObjectiveMediator final : public ObjectiveMediator {
public:
    ProgressionObjectiveMediator(std::shared_ptr<ProgressionObjective> objective, IProgressBarPopupController& bar,
                                 const ProgressBarPopupConfig& config, GameplayActivityType activityType, int& shown)
        : _objective(std::move(objective)), _bar(bar), _config(config), _activityType(activityType), _shown(shown) {
        ++_shown;
        _objective->OnUpdated().Add({this, &ProgressionObjectiveMediator::UpdateValues});
        _objective->OnSetVisibility().Add({this, &ProgressionObjectiveMediator::SetVisibility});
        _objective->OnClockModeEnable().Add({this, &ProgressionObjectiveMediator::EnableClock});
        UpdateValues();
        SetVisibility(_objective->IsVisible());
        EnableClock(_objective->IsClockModeEnabled());
    }
    void Remove() override {
        if (--_shown == 0) _bar.Hide();
    }

private:
    void UpdateValues() {
        _bar.SetProgress(_objective->Progress());
        _bar.SetProgressText(_objective->ProgressText());
    }
    void SetVisibility(bool isVisible) {
        if (!isVisible) {
            _bar.Hide();
        } else if (const ProgressBarPopupConfigModifier* modifier = _objective->ConfigModifier()) {
            _bar.Show(modifier->Merge(_config), _activityType);
        } else {
            _bar.Show(_config, _activityType);
        }
    }
    void EnableClock(bool isEnabled) { _bar.EnableClock(isEnabled); }

    std::shared_ptr<ProgressionObjective> _objective;
    IProgressBarPopupController& _bar;
    const ProgressBarPopupConfig& _config;
    GameplayActivityType _activityType;
    int& _shown;
};

class CounterObjectiveMediator final : public ObjectiveMediator {
public:
    CounterObjectiveMediator(std::shared_ptr<CounterObjective> objective, ICounterPopupController& counter,
                             GameplayActivityType activityType, int& shown)
        : _objective(std::move(objective)), _counter(counter), _activityType(activityType), _shown(shown) {
        ++_shown;
        _objective->OnUpdated().Add({this, &CounterObjectiveMediator::UpdateValues});
        _objective->OnSetVisibility().Add({this, &CounterObjectiveMediator::SetVisibility});
        UpdateValues();
        SetVisibility(_objective->IsVisible());
    }
    void Remove() override {
        if (--_shown == 0) _counter.Hide();
    }

private:
    void UpdateValues() { _counter.SetCounterText(_objective->CounterText()); }
    void SetVisibility(bool isVisible) { isVisible ? _counter.Show(_activityType) : _counter.Hide(); }

    std::shared_ptr<CounterObjective> _objective;
    ICounterPopupController& _counter;
    GameplayActivityType _activityType;
    int& _shown;
};

class ObjectivePresenter final : public IMissionObjectivePresenter {
public:
    ObjectivePresenter(MediatorFactory factory, bool hasProgressBar)
        : _factory(std::move(factory)), _hasProgressBar(hasProgressBar) {}
    void Register(std::shared_ptr<IMissionObjective> objective) override {
        if (_mediators.Find(objective) != nullptr) return;
        if (Owned<ObjectiveMediator> mediator = _factory(objective)) _mediators[objective] = std::move(mediator);
    }
    void Remove(std::shared_ptr<IMissionObjective> objective) override {
        Owned<ObjectiveMediator>* mediator = _mediators.Find(objective);
        if (mediator == nullptr) return;
        (*mediator)->Remove();
        _mediators.Remove(objective);
    }

    bool HasProgressBar() const override { return _hasProgressBar; }

private:
    MediatorFactory _factory;
    bool _hasProgressBar;
    OrderedMap<std::shared_ptr<IMissionObjective>, Owned<ObjectiveMediator>> _mediators;
};

}  // namespace

MissionObjectivePresenterProvider::MissionObjectivePresenterProvider(
    IWindowProvider* windowProvider, IProgressBarPopupController* progressBarPopupController,
    ICounterPopupController* counterPopupController, IProgressBarPopupConfig* progressBarPopupConfig) {
    IWindowProvider& windows = AssertUtils::NotNull(windowProvider, "windowProvider");
    IProgressBarPopupController& bar = AssertUtils::NotNull(progressBarPopupController, "progressBarPopupController");
    ICounterPopupController& counter = AssertUtils::NotNull(counterPopupController, "counterPopupController");
    IProgressBarPopupConfig& looks = AssertUtils::NotNull(progressBarPopupConfig, "progressBarPopupConfig");

    auto showBar = [this, &bar, &looks](const std::shared_ptr<IMissionObjective>& objective,
                                        GameplayActivityType activityType) -> Owned<ObjectiveMediator> {
        auto progression = std::dynamic_pointer_cast<ProgressionObjective>(objective);
        if (progression == nullptr) return nullptr;
        return MakeOwned<ProgressionObjectiveMediator>(progression, bar, looks.Get(activityType), activityType,
                                                       _shownBars);
    };
    auto add = [this](GameplayActivityType activityType, MediatorFactory factory, bool hasProgressBar = true) {
        _presenters[activityType] = std::make_unique<ObjectivePresenter>(std::move(factory), hasProgressBar);
    };
    constexpr bool HasProgressBar = false;
    add(
        GameplayActivityType::Mission,
        [&windows](const auto& objective) -> Owned<ObjectiveMediator> {
            auto message = std::dynamic_pointer_cast<StaticMessageObjective>(objective);
            if (message == nullptr) throw ArgumentOutOfRangeError("Missions can't show this objective", "objective");
            return MakeOwned<StaticMessageObjectiveMediator>(message, windows);
        },
        HasProgressBar);
    add(GameplayActivityType::Outpost,
        [showBar](const auto& objective) { return showBar(objective, GameplayActivityType::Outpost); });
    add(GameplayActivityType::Challenge, [this, showBar, &counter](const auto& objective) -> Owned<ObjectiveMediator> {
        if (auto number = std::dynamic_pointer_cast<CounterObjective>(objective)) {
            return MakeOwned<CounterObjectiveMediator>(number, counter, GameplayActivityType::Challenge,
                                                       _shownCounters);
        }
        return showBar(objective, GameplayActivityType::Challenge);
    });
    _silent = std::make_unique<ObjectivePresenter>([](const auto&) { return Owned<ObjectiveMediator>(); }, true);
}

IMissionObjectivePresenter& MissionObjectivePresenterProvider::Get(GameplayActivityType activityType) {
    std::unique_ptr<IMissionObjectivePresenter>* presenter = _presenters.Find(activityType);
    return presenter != nullptr ? **presenter : *_silent;
}

}  // namespace game
