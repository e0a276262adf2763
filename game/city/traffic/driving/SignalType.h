#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class SignalType { Left, Right, Both, None };
DESCRIBE_ENUM(SignalType, Left, Right, Both, None)  // a car's indicators

}  // namespace game
