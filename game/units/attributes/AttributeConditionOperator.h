/*
 * Says whether a condition wants its attribute present or absent.
 */
#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class AttributeConditionOperator { Included, Excluded };
DESCRIBE_ENUM(AttributeConditionOperator, Included, Excluded)

}  // namespace game
