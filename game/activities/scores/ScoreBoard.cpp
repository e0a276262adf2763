/*
 * Keeps scores in a priority queue and derives the order and the leader from it. AddScore and
 * SetScore both go through Change, which updates the queue, copies its order, checks the leader
 * and then raises the event. Competitors are found by a generated id, and an unknown id throws.
 */
#include "game/activities/scores/ScoreBoard.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Guid.h"
#include "game/ui/nicknames/INicknameObject.h"
#include "game/units/IUnit.h"

namespace game {

class ScoreBoardCompetitor final : public IScoreBoardCompetitor {
public:
    ScoreBoardCompetitor(CompetitorId id, IUnit* unit, std::shared_ptr<INicknameObject> nicknameObject)
        : _id(id), _unit(unit), _nicknameObject(std::move(nicknameObject)) {}
    int Score() const override { return static_cast<int>(Priority); }
    const CompetitorId& Id() const override { return _id; }
    INicknameObject* NicknameObject() const override { return _nicknameObject.get(); }
    IUnit* Unit() const override { return _unit.Get(); }

    // Used by the priority queue.
    int QueueIndex = 0;
    // This is the score itself, kept as a float for the queue. Whole numbers come back exactly up
    // to 16777216, and larger ones may be rounded.
    float Priority = 0;

private:
    CompetitorId _id;
    Ref<IUnit> _unit;
    std::shared_ptr<INicknameObject> _nicknameObject;
};

ScoreBoard::ScoreBoard(int minimalScoreToChangeWinner) : _minimalScoreToChangeWinner(minimalScoreToChangeWinner) {}
ScoreBoard::~ScoreBoard() = default;

CompetitorId ScoreBoard::AddCompetitor(IUnit* competitor, std::shared_ptr<INicknameObject> nicknameObject) {
    // Checked before anything is stored, so a refused competitor leaves the board as it was.
    if (_order.Count() == Capacity) throw InvalidOperationError("The score board is full");
    const CompetitorId id(Guid::New().ToText());
    auto added = std::make_shared<ScoreBoardCompetitor>(id, competitor, std::move(nicknameObject));
    _competitors[id] = added;
    _order.Enqueue(*added, 0);
    ShowOrder();
    _onCompetitorAdded(added.get());
    return id;
}

ScoreBoardCompetitor& ScoreBoard::Get(const CompetitorId& id) {
    auto* competitor = _competitors.Find(id);
    if (competitor == nullptr) throw KeyNotFoundError("The score board has no such competitor");
    return **competitor;
}

void ScoreBoard::AddScore(const CompetitorId& id, int amount) {
    ScoreBoardCompetitor& competitor = Get(id);
    Change(competitor, competitor.Score() + amount);
}
void ScoreBoard::SetScore(const CompetitorId& id, int amount) { Change(Get(id), amount); }

void ScoreBoard::Change(ScoreBoardCompetitor& competitor, int score) {
    _order.UpdatePriority(competitor, static_cast<float>(score));
    // The order matters: CheckWinner reads the copied order, and listeners of the score event
    // already find the new order and leader. A change of leader is therefore reported before the
    // score change that caused it.
    ShowOrder();
    CheckWinner();
    _onScoreChanged();
}

void ScoreBoard::ShowOrder() { _sorted.assign(_order.Items().begin(), _order.Items().end()); }

void ScoreBoard::CheckWinner() {
    // The list has at least one entry here, because Get throws for an unknown id before Change is
    // reached. With a minimum of 3, a top score of 2 gives no winner and a score of 3 gives the
    // top unit.
    const IScoreBoardCompetitor* top = _sorted.back();
    IUnit* winner = top->Score() < _minimalScoreToChangeWinner ? nullptr : top->Unit();
    if (_winner == winner) return;
    _winner = winner;
    _onWinnerChanged(winner);
}

}  // namespace game
