#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {

// Views by the names of their templates; the first one that renders a model is used.
struct ScreensConfig {
    std::vector<std::string> screens;
    DESCRIBED(ScreensConfig)
};
struct PopupsConfig {
    std::vector<std::string> popups;  // in drawing order: later ones above
    DESCRIBED(PopupsConfig)
};
struct ComponentsConfig {
    std::vector<std::string> components;
    DESCRIBED(ComponentsConfig)
};

}  // namespace game
