/*
 * A read-only view of one competitor, linking a score and an id to a unit and its nickname object.
 */
#pragma once

namespace game {

struct CompetitorId;
class INicknameObject;
class IUnit;

class IScoreBoardCompetitor {
public:
    virtual ~IScoreBoardCompetitor() = default;
    virtual int Score() const = 0;
    virtual const CompetitorId& Id() const = 0;
    virtual INicknameObject* NicknameObject() const = 0;
    virtual IUnit* Unit() const = 0;
};

}  // namespace game
