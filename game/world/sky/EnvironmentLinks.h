#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace game {
using namespace engine;

/// Where a scene shows what the weather does to its look.
class EnvironmentLinks : public Component {
public:
    SceneObject* SkyBoxRoot = nullptr;  // more skies are put below it
    Ref<Renderer> WaterRenderer;        // may be absent
    Ref<Renderer> SkyBoxRenderer;       // may be absent

    DESCRIBED(EnvironmentLinks)
};

}  // namespace game
