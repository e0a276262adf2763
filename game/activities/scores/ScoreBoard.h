/*
 * Declares the score board and the state behind it. The map owns the competitors, the queue orders
 * them by score, and _sorted is a copy of that order for readers. The copy is refreshed when a
 * competitor is added or a score changes, so the three have to be changed together.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/activities/scores/IScoreBoard.h"
#include "game/activities/scores/IScoreBoardCompetitor.h"
#include "game/planner/search/FastPriorityQueue.h"

namespace game {

class ScoreBoardCompetitor;

/// Everybody's score, and who leads. In a tie, whoever had the score first leads.
class ScoreBoard final : public Implements<IScoreBoard> {
public:
    // Both the size of the queue and the number of competitors at which AddCompetitor begins to
    // throw.
    static constexpr int Capacity = 15;

    explicit ScoreBoard(int minimalScoreToChangeWinner);  // below this score nobody leads
    ~ScoreBoard() override;
    Event<IUnit*>& OnWinnerChanged() override { return _onWinnerChanged; }
    Event<IScoreBoardCompetitor*>& OnCompetitorAdded() override { return _onCompetitorAdded; }
    Event<>& OnScoreChanged() override { return _onScoreChanged; }
    // The span looks into _sorted, so use it before the next added competitor or score change,
    // which rewrites that vector.
    std::span<IScoreBoardCompetitor* const> SortedCompetitorSet() const override { return _sorted; }
    IUnit* GetWinner() const override { return _winner.Get(); }
    CompetitorId AddCompetitor(IUnit* competitor, std::shared_ptr<INicknameObject> nicknameObject) override;
    void AddScore(const CompetitorId& id, int amount) override;
    void SetScore(const CompetitorId& id, int amount) override;

private:
    ScoreBoardCompetitor& Get(const CompetitorId& id);
    void Change(ScoreBoardCompetitor& competitor, int score);
    void ShowOrder();
    void CheckWinner();

    int _minimalScoreToChangeWinner;
    // Declared before the queue and therefore destroyed after it, so the competitors outlive the
    // structure that orders them.
    OrderedMap<CompetitorId, std::shared_ptr<ScoreBoardCompetitor>> _competitors;
    FastPriorityQueue<ScoreBoardCompetitor> _order{Capacity};
    std::vector<IScoreBoardCompetitor*> _sorted;  // all competitors; the leader is the last
    Ref<IUnit> _winner;
    Event<IUnit*> _onWinnerChanged;
    Event<IScoreBoardCompetitor*> _onCompetitorAdded;
    Event<> _onScoreChanged;
};

}  // namespace game
