#pragma once
#include <memory>
#include <string>

#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct MiniLeaderboardMemberViewModel : ComponentViewModelBase {
    NotifyCommand<int, int> SetScore;  // this member's, the leader's
    ReactiveProperty<bool> IsPlayer;
    ReactiveProperty<std::string> Name;
};
struct MiniLeaderboardPopupViewModel : PopupViewModelBase {
    ReactiveCollection<std::shared_ptr<MiniLeaderboardMemberViewModel>> Members;  // the leader first
};

}  // namespace game
