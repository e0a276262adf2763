#pragma once
#include <optional>
#include <string>

#include "engine/base/Vector.h"
#include "game/common/Ids.h"
#include "game/metagame/core/GameplayActivityType.h"

namespace game {
using namespace engine;

struct MissionConfig;

/// Something to do that can be offered.
struct ActivityData {
    std::string Id;
    const game::MissionConfig* MissionConfig = nullptr;
    std::optional<Vector2> LaunchPosition;  // x and z of the world; none: it can start anywhere
    GameplayActivityType Type = GameplayActivityType::Mission;
    int Cash = 0;          // what it pays
    CharacterId Friend{};  // joins the player from then on; empty: nobody
};

}  // namespace game
