#include "engine/ui/LocalizedLabel.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {
namespace {

/// A line in the list of tasks: main tasks look different from their parts.
class MissionTaskView : public ComponentViewBase<MissionTaskViewModel> {
protected:
    void Bindings(Binder& bind, MissionTaskViewModel& model) override {
        bind(model.IsVisible, {this, [this](bool) { Refresh(); }});
        bind(model.IsSubtask, {this, [this](bool isSubtask) {
                                   subtaskLabel->Object().SetActive(isSubtask);
                                   mainTaskLabel->Object().SetActive(!isSubtask);
                                   Refresh();
                               }});
        bind(model.TextId, {this, [this](const std::string&) { Refresh(); }});
        bind(model.TextParameters, {this, [this](const std::vector<std::string>&) { Refresh(); }});
    }

private:
    void Refresh() {
        const MissionTaskViewModel& model = *ViewModel();
        Object().SetActive(model.IsVisible.Value() && !model.TextId.Value().empty());
        LocalizedLabel& label = model.IsSubtask.Value() ? *subtaskLabel : *mainTaskLabel;
        label.Parameters = {};
        int number = 0;
        for (const std::string& parameter : model.TextParameters.Value()) {
            label.Parameters["Param" + std::to_string(++number)] = parameter;
        }
        label.SetTerm(model.TextId.Value());
    }

    LocalizedLabel* mainTaskLabel = nullptr;
    LocalizedLabel* subtaskLabel = nullptr;
    DESCRIBED(MissionTaskView)
};
DESCRIBE(MissionTaskView, mainTaskLabel, subtaskLabel)
const ViewRegistration<MissionTaskView> s_task{"MissionTaskView"};

/// The list of things to do, hidden while it is empty.
class MissionTasksPopupView : public PopupViewBase<MissionTasksPopupViewModel> {
protected:
    void Bindings(Binder& bind, MissionTasksPopupViewModel& model) override {
        bind(model.MissionNameId, {this, [this](const std::string& nameId) {
                                       missionNameLabel->Object().SetActive(!nameId.empty());
                                       missionNameLabel->SetTerm(nameId);
                                   }});
        bind(model.Tasks, tasksContainer);
    }
    void OnBind() override {
        const auto refresh = [this](auto&&...) { questPanel->Object().SetActive(!ViewModel()->Tasks.Items().empty()); };
        refresh();
        _binder(ViewModel()->Tasks, {this, refresh}, {this, refresh});
    }

private:
    Transform* questPanel = nullptr;
    Transform* tasksContainer = nullptr;
    LocalizedLabel* missionNameLabel = nullptr;
    DESCRIBED(MissionTasksPopupView)
};
DESCRIBE(MissionTasksPopupView, questPanel, tasksContainer, missionNameLabel)
const ViewRegistration<MissionTasksPopupView> s_view{"MissionTasksPopupView"};

}  // namespace
}  // namespace game
