#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// A list of names.
struct NickNamesConfig {
    using ListItem = std::string;
    std::vector<std::string> Items;

    DESCRIBED(NickNamesConfig)
};

}  // namespace game
