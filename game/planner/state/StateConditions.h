#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "game/planner/state/WorldState.h"

namespace game {

/// Tests what an agent knows: a goal may be pursued only while all its conditions hold.
class IStateCondition {
public:
    virtual ~IStateCondition() = default;
    virtual bool Resolve(const WorldState& state) const = 0;
    virtual std::vector<std::string> DebugMessage() const = 0;  // a line for each test
};

/// Holds when every listed fact is known, with that very value.
class MatchWorldValuesCondition final : public IStateCondition {
public:
    explicit MatchWorldValuesCondition(const WorldState& conditions);  // copied
    bool Resolve(const WorldState& state) const override;
    std::vector<std::string> DebugMessage() const override;

private:
    std::vector<std::pair<WorldKey, WorldValue>> _conditions;
};

/// Holds when every listed fact is known, with a value that its test accepts.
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
