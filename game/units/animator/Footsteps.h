#pragma once
#include <string>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct Footsteps {
    /// The key of the sound for a foot landing there, depending on the surface.
    static std::string SoundAt(Vector3 foot);
    static void PlayAt(Vector3 foot);
};

}  // namespace game
