#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// A scene that authored content leads to.
struct SceneField {
    std::string SceneName;  // of content/scenes/
    operator const std::string&() const { return SceneName; }
    DESCRIBED(SceneField)
};

}  // namespace game
