/*
 * Pairs the name of a stat with its value.
 */
#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct Stat {
    std::string Name;
    float Value = 0;

    DESCRIBED(Stat)
};

}  // namespace game
