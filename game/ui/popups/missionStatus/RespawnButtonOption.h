#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// The player's choices once his hero has fallen.
enum class RespawnButtonOption { Restart, SelectAliveCharacter, Continue, Revive };
DESCRIBE_ENUM(RespawnButtonOption, Restart, SelectAliveCharacter, Continue, Revive)

}  // namespace game
