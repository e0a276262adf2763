#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace game {
using namespace engine;

/// The parts of a scene whose look changes with the weather.
class EnvironmentLinks : public Component {
public:
    SceneObject* SkyBoxRoot = nullptr;  // additional skies go below it
    Ref<Renderer> WaterRenderer;        // may be missing
    Ref<Renderer> SkyBoxRenderer;       // may be missing

    DESCRIBED(EnvironmentLinks)
};

}  // namespace game
