#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class PlayerSpawnReason { None, GameLoaded, Death, RestartMission };
DESCRIBE_ENUM(PlayerSpawnReason, None, GameLoaded, Death, RestartMission)

}  // namespace game
