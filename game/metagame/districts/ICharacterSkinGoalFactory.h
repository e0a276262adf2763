#pragma once
#include <memory>

namespace game {

class IGoal;
struct CharacterSkinId;
struct GoalState;

class ICharacterSkinGoalFactory {
public:
    virtual ~ICharacterSkinGoalFactory() = default;
    /// The goal that unlocks the skin, continuing from the given state; an error if the skin has none.
    virtual std::shared_ptr<IGoal> Create(CharacterSkinId characterSkinId, std::shared_ptr<GoalState> goalState) = 0;
};

}  // namespace game
