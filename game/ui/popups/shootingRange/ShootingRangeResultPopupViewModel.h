#pragma once
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct LeaderBoardItem {
    std::string NickName;
    int Score = 0;
    int ScoreStars = 0;
    engine::Color Color;
    bool operator==(const LeaderBoardItem&) const = default;
};
struct ShootingRangeResultPopupViewModel : PopupViewModelBase {
    ReactiveProperty<std::string> Score;
    ReactiveProperty<int> ScoreStart;  // stars
    ReactiveProperty<std::vector<LeaderBoardItem>> FakeLeaderBoard;
    NotifyCommand<int, std::vector<int>> RefreshView;  // the score, the thresholds of the stars
    ActionCommand SwitchLeaderBoard;
};

}  // namespace game
