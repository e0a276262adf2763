#pragma once
#include <memory>
#include <string>
#include <vector>
#include "game/ui/popups/missionStatus/RespawnButtonOption.h"

#include "engine/base/Owned.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "game/metagame/core/GameplayActivityType.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/common/CommonViewModels.h"

namespace game {
using namespace engine;

struct FailPopupViewModel : PopupViewModelBase {
    ReactiveProperty<bool> IsMissionFail;                           // false: the player simply died
    ReactiveProperty<std::string> MissionFailId{"Mission/Failed"};  // a term: what has failed
    ReactiveProperty<bool> ShowFailReason;
    ReactiveProperty<std::string> FailReasonId;  // a term
    NotifyCommand<float> ShowDuringSeconds;
    NotifyCommand<float> HideDuringSeconds;
};

struct RewardForMissionViewModel : ComponentViewModelBase {
    ReactiveProperty<std::string> ResourceNameId;  // a term
    ReactiveProperty<std::string> ResourceAmount;
};
struct MissionPassedPopupViewModel : PopupViewModelBase {
    NotifyCommand<float> ShowDuringSeconds;
    NotifyCommand<float> HideDuringSeconds;
    ReactiveProperty<game::GameplayActivityType> GameplayActivityType;
    ReactiveProperty<std::string> MissionNameId;  // a term
    ReactiveCollection<std::shared_ptr<RewardForMissionViewModel>> Rewards;
};

struct MissionTaskViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsVisible;
    ReactiveProperty<bool> IsComplete;
    ReactiveProperty<bool> IsSubtask;
    ReactiveProperty<std::string> TextId;                       // a term
    ReactiveProperty<std::vector<std::string>> TextParameters;  // values for its placeholders
};
struct MissionTasksPopupViewModel : PopupViewModelBase {
    ReactiveProperty<std::string> MissionNameId;  // a term
    ReactiveCollection<std::shared_ptr<MissionTaskViewModel>> Tasks;
};

struct RespawnViewModel : PopupViewModelBase {
    ReactiveProperty<RespawnButtonOption> OptionButtonType;
    std::shared_ptr<ProcessingButtonViewModel> WatchAdButton = MakeShared<ProcessingButtonViewModel>();
    ActionCommand Respawn;
    ActionCommand Retry;
};

}  // namespace game
