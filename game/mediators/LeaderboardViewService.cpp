#include "game/mediators/LeaderboardViewService.h"

#include <algorithm>

#include "engine/base/Owned.h"
#include "game/activities/scores/IScoreBoard.h"
#include "game/activities/scores/IScoreBoardCompetitor.h"
#include "game/activities/scores/LeaderboardViewConfiguration.h"
#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/nicknames/INicknameObject.h"
#include "game/ui/popups/miniLeaderboard/MiniLeaderboardPopupViewModel.h"
#include "game/units/IUnit.h"

namespace game {

BINDING(LeaderboardViewService) { builder.BindInterfacesTo<LeaderboardViewService>(); }

MiniLeaderboardPopupViewModel& LeaderboardViewService::Popup() const {
    return *_windowProvider.GetPopup<MiniLeaderboardPopupViewModel>();
}

void LeaderboardViewService::Setup(IScoreBoard* scoreBoard, int scoreViewMultiplier) {
    _scoreViewMultiplier = scoreViewMultiplier;
    _following.Clear();
    _scoreBoard = scoreBoard;
    _following.Add(scoreBoard->OnScoreChanged().Subscribe({this, &LeaderboardViewService::RefreshView}));
    _following.Add(scoreBoard->OnCompetitorAdded().Subscribe({this, &LeaderboardViewService::TryAddCompetitor}));
    for (std::size_t i = scoreBoard->SortedCompetitorSet().size(); i > 0; --i) {
        TryAddCompetitor(scoreBoard->SortedCompetitorSet()[i - 1]);
    }
}

void LeaderboardViewService::TryAddCompetitor(IScoreBoardCompetitor* /*competitor*/) {
    auto& members = Popup().Members;
    if (static_cast<int>(members.Items().size()) >= _configuration.MembersShownAmount()) return;
    members.Add(MakeShared<MiniLeaderboardMemberViewModel>());
    RefreshView();
}

void LeaderboardViewService::RefreshView() {
    const auto competitors = _scoreBoard->SortedCompetitorSet();
    const auto rows = Popup().Members.Items();
    const int best = competitors.back()->Score() * _scoreViewMultiplier;
    for (std::size_t i = 0; i < std::min(rows.size(), competitors.size()); ++i) {
        const IScoreBoardCompetitor& competitor = *competitors[competitors.size() - 1 - i];
        MiniLeaderboardMemberViewModel& row = *rows[i];
        row.SetScore.Execute(competitor.Score() * _scoreViewMultiplier, best);
        row.IsPlayer.SetValue(competitor.Unit() != nullptr && competitor.Unit()->IsPlayer());
        row.Name.SetValue(competitor.NicknameObject()->Nickname().Value());
    }
}

void LeaderboardViewService::Show() { Popup().Show().Execute(nullptr); }

void LeaderboardViewService::ClearAndHide() {
    _following.Clear();
    MiniLeaderboardPopupViewModel& popup = Popup();
    popup.Hide().Execute(nullptr);
    while (!popup.Members.Items().empty()) popup.Members.RemoveAt(popup.Members.Items().size() - 1);
}

}  // namespace game
