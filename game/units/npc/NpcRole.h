/*
 * Defines the roles an NPC can have; Neutral is zero.
 */
#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class NpcRole { Neutral, Police, Enemy, Custom };
DESCRIBE_ENUM(NpcRole, Neutral, Police, Enemy, Custom)

}  // namespace game
