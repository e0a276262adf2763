#pragma once
#include <optional>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// The ground's height there, from 1 m above this point to 2 m below it.
std::optional<float> GroundAt(Vector3 place);

}  // namespace game
