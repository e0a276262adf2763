#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class SignalType { Left, Right, Both, None };
DESCRIBE_ENUM(SignalType, Left, Right, Both, None)  // of a car's turn lamps

}  // namespace game
