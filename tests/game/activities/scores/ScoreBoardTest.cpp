#include <gtest/gtest.h>

#include <map>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "game/activities/scores/LeaderboardViewConfiguration.h"
#include "game/activities/scores/ScoreBoard.h"
#include "game/mediators/LeaderboardViewService.h"
#include "game/ui/nicknames/INicknameObject.h"
#include "game/ui/popups/miniLeaderboard/MiniLeaderboardPopupViewModel.h"
#include "tests/game/ui/WindowlessModels.h"
#include "tests/game/units/TestUnit.h"

namespace {

using namespace game;

struct Name final : Implements<INicknameObject> {
    explicit Name(std::string name) : Text(std::move(name)) {}
    bool IsPlayer() const override { return false; }
    IReadOnlyReactiveProperty<Vector3>& Position() override { return Place; }
    IReadOnlyReactiveProperty<std::string>& Nickname() override { return Text; }
    IReadOnlyReactiveProperty<bool>& IsInvisible() override { return Invisible; }
    void StoreListener(Subscription) override {}
    void Update() override {}
    void Dispose() override {}

    ReactiveProperty<Vector3> Place{Vector3{0}};
    ReactiveProperty<std::string> Text;
    ReactiveProperty<bool> Invisible;
};

struct ScoreBoardTest : testing::Test, Lifetime {
    ScoreBoardTest() {
        Board.OnWinnerChanged().Add(
            {this, [this](IUnit* winner) { Told += winner == nullptr ? "-" : NameOf(winner); }});
        Board.OnScoreChanged().Add({this, [this] { Told += "."; }});
    }
    void Add(char name) {
        Ids[name] = Board.AddCompetitor(Units[name] = MakeTestUnit(false), MakeShared<Name>(std::string(1, name)));
    }
    std::string NameOf(const IUnit* unit) const {
        for (const auto& [name, candidate] : Units) {
            if (candidate == unit) return {name};
        }
        return "?";
    }
    /// From last to first: "A0 B3".
    std::string Order() const {
        std::string order;
        for (const IScoreBoardCompetitor* competitor : Board.SortedCompetitorSet()) {
            order += NameOf(competitor->Unit()) + std::to_string(competitor->Score()) + " ";
        }
        return order;
    }

    std::map<char, IUnit*> Units;
    std::map<char, CompetitorId> Ids;
    ScoreBoard Board{1};
    std::string Told;
};

TEST_F(ScoreBoardTest, TheFirstToScoreLeadsAmongEquals) {
    for (char name : {'A', 'B', 'C'}) Add(name);
    EXPECT_EQ(Order(), "C0 B0 A0 ");
    struct {
        char Who;
        int Score;
        const char* Order;
        const char* Told;  // a winner reported before the change
    } steps[] = {
        {'B', 1, "C0 A0 B1 ", "B."}, {'A', 1, "C0 A1 B1 ", "."},  {'A', 2, "C0 B1 A2 ", "A."},
        {'A', 0, "A0 C0 B1 ", "B."}, {'B', 0, "A0 C0 B0 ", "-."}, {'B', -1, "B-1 A0 C0 ", "."},
    };
    for (const auto& step : steps) {
        Told.clear();
        Board.SetScore(Ids[step.Who], step.Score);
        EXPECT_EQ(Order(), step.Order) << step.Who << step.Score;
        EXPECT_EQ(Told, step.Told) << step.Who << step.Score;
    }
}

TEST_F(ScoreBoardTest, ItRejectsStrangersAndTooMany) {
    EXPECT_THROW(Board.AddScore(CompetitorId("Nobody"), 1), KeyNotFoundError);
    for (char name = 'A'; name < 'A' + ScoreBoard::Capacity; ++name) Add(name);
    EXPECT_THROW(Add('z'), InvalidOperationError);
    EXPECT_EQ(Board.SortedCompetitorSet().size(), 15u);
}

TEST_F(ScoreBoardTest, TheBestAreOnTheScreen) {
    WindowlessModels windows;
    LeaderboardViewConfiguration configuration;
    LeaderboardViewService service(&windows, &configuration);
    auto& rows = windows.GetPopup<MiniLeaderboardPopupViewModel>()->Members;
    std::map<const void*, std::string> scores;
    const auto onRow = [&scores](std::size_t, const std::shared_ptr<MiniLeaderboardMemberViewModel>& row) {
        const auto onScore = [&scores, key = row.get()](int score, int best) {
            scores[key] = std::to_string(score) + "/" + std::to_string(best);
        };
        row->SetScore.AddListener({row.get(), onScore});
    };
    rows.OnAdd().Add({this, onRow});
    auto shown = [&] {
        std::string all;
        for (const auto& row : rows.Items()) all += row->Name.Value() + scores[row.get()] + " ";
        return all;
    };
    Add('A');
    service.Setup(&Board, 10);
    for (char name : {'B', 'C', 'D', 'E'}) Add(name);
    Board.AddScore(Ids['D'], 4);
    Board.AddScore(Ids['E'], 1);
    EXPECT_EQ(shown(), "D40/40 E10/40 A0/40 ");
    service.ClearAndHide();
    EXPECT_TRUE(rows.Items().empty());
    Board.AddScore(Ids['A'], 9);
    EXPECT_TRUE(rows.Items().empty());
}

}  // namespace
