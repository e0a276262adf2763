#pragma once
#include <memory>

namespace game {

class IGoal;
struct CharacterSkinId;
struct GoalState;

class ICharacterSkinGoalFactory {
public:
    virtual ~ICharacterSkinGoalFactory() = default;
    /// The goal that unlocks the skin, going on from that state; an error for a skin without one.
    virtual std::shared_ptr<IGoal> Create(CharacterSkinId characterSkinId, std::shared_ptr<GoalState> goalState) = 0;
};

}  // namespace game
