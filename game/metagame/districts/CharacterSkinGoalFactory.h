/*
 * Creates the goal for a character skin from configuration; callers reach it through
 * ICharacterSkinGoalFactory and pass in the GoalState that the new goal continues from.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/districts/ICharacterSkinGoalFactory.h"

namespace game {
using namespace engine;

class IGameConfigProvider;

class CharacterSkinGoalFactory final : public Implements<ICharacterSkinGoalFactory> {
public:
    explicit CharacterSkinGoalFactory(IGameConfigProvider* gameConfigProvider);
    std::shared_ptr<IGoal> Create(CharacterSkinId characterSkinId, std::shared_ptr<GoalState> goalState) override;

private:
    // Held by reference and not owned, so the provider must outlive the factory.
    IGameConfigProvider& _gameConfigProvider;
};

}  // namespace game
