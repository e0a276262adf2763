#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "game/planner/state/WorldState.h"

namespace game {

/// Tests an agent's knowledge: a goal may only be pursued while all its conditions are met.
class IStateCondition {
public:
    virtual ~IStateCondition() = default;
    virtual bool Resolve(const WorldState& state) const = 0;
    virtual std::vector<std::string> DebugMessage() const = 0;  // a line for each test
};

/// Met if every listed fact is known and has exactly this value.
class MatchWorldValuesCondition final : public IStateCondition {
public:
    explicit MatchWorldValuesCondition(const WorldState& conditions);  // copied
    bool Resolve(const WorldState& state) const override;
    std::vector<std::string> DebugMessage() const override;

private:
    std::vector<std::pair<WorldKey, WorldValue>> _conditions;
};

/// Met if every listed fact is known and its value passes the test.
class GenericWorldStateCondition final : public IStateCondition {
public:
    struct GenericWorldValueCondition {
        WorldKey Key;
        std::string Message;
        std::function<bool(const WorldValue&)> Condition;
    };
    explicit GenericWorldStateCondition(std::vector<GenericWorldValueCondition> conditions)
        : _conditions(std::move(conditions)) {}
    bool Resolve(const WorldState& state) const override;
    std::vector<std::string> DebugMessage() const override;

private:
    std::vector<GenericWorldValueCondition> _conditions;
};

}  // namespace game
