/*
 * Lists the states of a skill and describes their names.
 */
#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class SkillStatus { Inactive, Failed, Success, Running };
DESCRIBE_ENUM(SkillStatus, Inactive, Failed, Success, Running)

}  // namespace game
