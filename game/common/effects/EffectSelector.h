#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Names a pooled effect.
struct EffectSelector {
    std::string tag;
    const std::string& ToString() const { return tag; }

    DESCRIBED(EffectSelector)
};

}  // namespace game
