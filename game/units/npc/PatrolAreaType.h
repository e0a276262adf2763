/*
 * Defines the three values that a patrol area's type can take.
 */
#pragma once
#include "engine/base/Random.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class PatrolAreaType { Linear, LinearReverse, Random };
DESCRIBE_ENUM(PatrolAreaType, Linear, LinearReverse, Random)

}  // namespace game
