/*
 * Defines the metric that reports which skin was collected from a progression.
 * CharacterSkinProgressionRewardUnlocker recognises it by type and compares the id with its own.
 */
#pragma once
#include "game/metagame/progress/IGameMetric.h"

namespace game {

struct CharacterSkinProgressionRewardCollectedMetric final : IGameMetric {
    explicit CharacterSkinProgressionRewardCollectedMetric(game::CharacterSkinId characterSkinId)
        : CharacterSkinId(characterSkinId) {}
    bool operator==(const CharacterSkinProgressionRewardCollectedMetric& other) const {
        return CharacterSkinId == other.CharacterSkinId;
    }
    std::string ToText() const override;

    // The field has the name of its type and hides it inside the struct, hence the game::
    // qualifier.
    const game::CharacterSkinId CharacterSkinId;
};

}  // namespace game
