#pragma once
#include <string>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct Footsteps {
    /// The sound's key for a foot that comes down there: by what it stands on.
    static std::string SoundAt(Vector3 foot);
};

}  // namespace game
