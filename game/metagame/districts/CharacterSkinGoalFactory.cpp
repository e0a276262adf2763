/*
 * Creates the goal that belongs to a character skin. Create looks up the skin's unlocker in the
 * game configuration, tests the type of its goal configuration and makes the matching goal from
 * the configured target and the caller's goal state. It throws if the unlocker has no goal or the
 * goal's type has no branch here.
 */
#include "game/metagame/districts/CharacterSkinGoalFactory.h"

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/IGameConfigProvider.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/districts/GoalConfig.h"
#include "game/metagame/districts/Goals.h"
#include "game/metagame/heroes/CharacterSkinUnlockerConfig.h"

namespace game {

BINDING(CharacterSkinGoalFactory) { builder.Bind<ICharacterSkinGoalFactory, CharacterSkinGoalFactory>(); }

CharacterSkinGoalFactory::CharacterSkinGoalFactory(IGameConfigProvider* gameConfigProvider)
    : _gameConfigProvider(AssertUtils::NotNull(gameConfigProvider, "gameConfigProvider")) {}

std::shared_ptr<IGoal> CharacterSkinGoalFactory::Create(CharacterSkinId characterSkinId,
                                                        std::shared_ptr<GoalState> goalState) {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    AssertUtils::NotNull(goalState, "goalState");
    // Null for an unlocker of another type, which ends in the same error as one without a goal.
    auto* unlocker = dynamic_cast<const CharacterSkinGoalUnlockerConfig*>(
        &_gameConfigProvider.Get()->GetCharacterSkinUnlockerConfig(characterSkinId));
    if (unlocker == nullptr || unlocker->Goal == nullptr) {
        throw InvalidOperationError(
            Format("The character skin unlocker configuration for skin {0} doesn't contains goal configuration.",
                   *characterSkinId.Value()));
    }
    const Metagame::IGoalConfig& goal = *unlocker->Goal;
    if (dynamic_cast<const CompleteMissionGoalConfig*>(&goal)) {
        return std::make_shared<CompleteMissionGoal>(goal.Target(), goalState);
    }
    // Keeps the typed pointer, because this goal also needs the LootBoxType of its configuration.
    if (auto* lootBoxes = dynamic_cast<const OpenLootBoxGoalConfig*>(&goal)) {
        return std::make_shared<OpenLootBoxGoal>(goal.Target(), goalState, lootBoxes->LootBoxType);
    }
    if (dynamic_cast<const KillEnemyGoalConfig*>(&goal)) {
        return std::make_shared<KillEnemyGoal>(goal.Target(), goalState);
    }
    // typeid of the reference gives the runtime type, so the message names the configuration that
    // lacks a branch above.
    throw NotImplementedError("The goal configuration of type " + ShortNameOf(typeid(goal)) + " is not supported.");
}

}  // namespace game
