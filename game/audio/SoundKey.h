#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Names a sound.
struct SoundKey {
    std::string Key;

    DESCRIBED(SoundKey)
};

}  // namespace game
