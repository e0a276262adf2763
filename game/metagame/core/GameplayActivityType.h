#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// The activity that a mission belongs to.
enum class GameplayActivityType { Mission = 0, Outpost = 1, Challenge = 2, Encounter = 3 };
DESCRIBE_ENUM(GameplayActivityType, Mission, Outpost, Challenge, Encounter)

}  // namespace game
