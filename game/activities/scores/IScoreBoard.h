/*
 * The contract of a score board: competitors are added under a new id, scores change through that
 * id, and events report newcomers, score changes and a change of leader.
 */
#pragma once
#include <memory>
#include <span>

#include "engine/base/Event.h"
#include "game/activities/scores/CompetitorId.h"

namespace game {
using namespace engine;

class INicknameObject;
class IScoreBoardCompetitor;
class IUnit;

class IScoreBoard {
public:
    virtual ~IScoreBoard() = default;
    virtual Event<IUnit*>& OnWinnerChanged() = 0;  // nullptr if nobody leads
    virtual Event<IScoreBoardCompetitor*>& OnCompetitorAdded() = 0;
    virtual Event<>& OnScoreChanged() = 0;
    virtual std::span<IScoreBoardCompetitor* const> SortedCompetitorSet() const = 0;  // the leader is the last
    virtual IUnit* GetWinner() const = 0;
    virtual CompetitorId AddCompetitor(IUnit* competitor, std::shared_ptr<INicknameObject> nicknameObject) = 0;
    // Relative, unlike SetScore: from a score of 3, adding 2 gives 5, while setting 2 gives 2.
    virtual void AddScore(const CompetitorId& id, int amount) = 0;
    virtual void SetScore(const CompetitorId& id, int amount) = 0;
};

}  // namespace game
