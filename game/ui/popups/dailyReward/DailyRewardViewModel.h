/*
 * Carries the state and commands for the daily reward popup, its items and the main screen's two
 * buttons. The views drive the clocks: about once a second they execute UpdateTimer and read the
 * time right after it, so its handler has to write the new value before it returns.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Owned.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/common/CommonViewModels.h"

namespace game {
using namespace engine;

struct DailyRewardItemViewModel : ComponentViewModelBase {
    // The type is written with its namespace because the member of the same name hides it inside
    // the struct. It is created with the item, so the view has a model to bind from the start.
    std::shared_ptr<game::ContentItemViewModel> ContentItemViewModel = MakeShared<game::ContentItemViewModel>();
    ReactiveProperty<bool> IsReady;
};
struct DailyRewardViewModel : PopupViewModelBase {
    // A plain vector announces no changes: fill it first, then execute Refresh.
    std::vector<std::shared_ptr<DailyRewardItemViewModel>> RewardViewModels;  // read on each Refresh
    ReactiveProperty<bool> IsReady;
    ReactiveProperty<TimeSpan> RefreshTimer;
    ActionCommand Collect;
    ActionCommand UpdateTimer;
    ActionCommand Refresh;
    ActionCommand Back;
};
struct MainScreenOfferViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsActive;
    // Already formatted, unlike the TimeSpan values of the reward timers.
    ReactiveProperty<std::string> TimeLeft;
    ActionCommand ClickToOffer;
};
struct MainScreenDailyRewardViewModel : ComponentViewModelBase {
    ReactiveProperty<TimeSpan> TimeLeft;
    ReactiveProperty<bool> IsActive;
    ReactiveProperty<bool> IsReady;
    ActionCommand StartTimer;
    ActionCommand Click;
    ActionCommand UpdateTimer;
};

}  // namespace game
