#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// A scene referred to by authored content.
struct SceneField {
    std::string SceneName;  // in content/scenes/
    operator const std::string&() const { return SceneName; }
    DESCRIBED(SceneField)
};

}  // namespace game
