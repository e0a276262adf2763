/*
 * Tells the two application stores apart; a new one needs a value and an entry in the description.
 */
#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class ApplicationStoreName { Apple = 0, Google = 1 };
DESCRIBE_ENUM(ApplicationStoreName, Apple, Google)

}  // namespace game
