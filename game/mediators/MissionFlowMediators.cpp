#include "game/mediators/MissionFlowMediators.h"

#include "game/common/Binding.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/ui/popups/activityAcceptance/ActivityAcceptancePopupViewModel.h"
#include "game/ui/popups/countdown/CountdownPopupViewModel.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/ui/popups/status/StatusPopupViewModels.h"
#include "game/ui/screens/flow/FlowViewModels.h"

namespace game {

BINDING(ActivityAcceptancePopupViewMediator) { builder.BindInterfacesTo<ActivityAcceptancePopupViewMediator>(); }
BINDING(CountdownPopupViewMediator) { builder.BindInterfacesTo<CountdownPopupViewMediator>(); }
BINDING(ChallengeCutsceneScreenMediator) { builder.BindInterfacesTo<ChallengeCutsceneScreenMediator>(); }
BINDING(CinematicFadePopupMediator) { builder.BindInterfacesTo<CinematicFadePopupMediator>(); }
BINDING(EmptyScreenMediator) { builder.BindInterfacesTo<EmptyScreenMediator>(); }
BINDING(RespawnViewMediator) { builder.BindInterfacesTo<RespawnViewMediator>(); }
BINDING(FailPopupViewMediator) { builder.BindInterfacesTo<FailPopupViewMediator>(); }
BINDING(MissionPassedPopupViewMediator) { builder.BindInterfacesTo<MissionPassedPopupViewMediator>(); }
BINDING(MissionTasksPopupViewMediator) { builder.BindInterfacesTo<MissionTasksPopupViewMediator>(); }

void ChallengeCutsceneScreenMediator::Initialize() {
    _viewModel = _windowProvider->GetScreen<ChallengeCutsceneScreenModel>();
    _viewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
}
void ChallengeCutsceneScreenMediator::Enable() {
    ViewNavigationTrackingMediator::Enable();
    _viewModel->Show().Execute(nullptr);
}

void CinematicFadePopupMediator::Initialize() {
    auto* viewModel = _windowProvider->GetPopup<CinematicFadePopupModel>(true);
    viewModel->TryShow().AddListener(
        {this, [viewModel](CompleteAction completeAction) { viewModel->Show().Execute(std::move(completeAction)); }});
}

void EmptyScreenMediator::Initialize() { _viewModel = _windowProvider->GetScreen<EmptyScreenViewModel>(); }
void EmptyScreenMediator::Enable() {
    ViewNavigationTrackingMediator::Enable();
    _viewModel->Show().Execute(nullptr);
}

void RespawnViewMediator::Initialize() {
    _viewModel = _windowProvider->GetPopup<RespawnViewModel>(true);
    Follow(*_viewModel);
}
void RespawnViewMediator::Enable() {
    ViewNavigationTrackingMediator::Enable();
    _viewModel->Show().Execute(nullptr);
}

void MissionTasksPopupViewMediator::Initialize() {
    _viewModel = _windowProvider->GetPopup<MissionTasksPopupViewModel>(true);
    Follow(*_viewModel);
    const auto onTask = [this](std::size_t, const std::shared_ptr<MissionTaskViewModel>&) {
        if (IsEnabled()) Enable();
    };
    _tasks = _viewModel->Tasks.OnAdd().Subscribe({this, onTask});
}
/// If asked for too early, it appears with the first task.
void MissionTasksPopupViewMediator::Enable() {
    if (!_viewModel->Tasks.Items().empty()) _viewModel->Show().Execute(nullptr);
}

}  // namespace game
