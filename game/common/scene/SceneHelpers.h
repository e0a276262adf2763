#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/SceneObject.h"

// Small components for authors to put on scene objects.

namespace game {
using namespace engine;

enum class GraphicsDeviceType { OpenGLES3, Vulkan, Metal };
DESCRIBE_ENUM(GraphicsDeviceType, OpenGLES3, Vulkan, Metal)

/// Only exists on machines that draw through one of these graphics systems.
class GraphicDeviceTypeDependantObject : public Component {
protected:
    void OnStart() override;

private:
    std::vector<GraphicsDeviceType> _supportedDeviceTypes;
    DESCRIBED(GraphicDeviceTypeDependantObject)
};

/// Shows one of several variants.
class RandomObjectActivator : public Component {
public:
    std::vector<Ref<SceneObject>> objectVariants;
    void ActivateRandom();

protected:
    void OnCreated() override { ActivateRandom(); }
    DESCRIBED(RandomObjectActivator)
};

/// Picks a new axis of rotation each time it is switched on.
class RandomRotationUtility : public Component {
public:
    float speed = 0;  // degrees per second

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    Vector3 _randomRotation{0};
    DESCRIBED(RandomRotationUtility)
};

class DontDestroyComponent : public Component {
protected:
    void OnCreated() override { Object().KeepAcrossScenes(); }
    DESCRIBED(DontDestroyComponent)
};

namespace Utility {

/// Turns steadily, even while the game is paused. Scenes use another Rotator.
class Rotator : public Component {
public:
    Vector3 direction{0, 0, 1};
    float speed = 1;  // in units of 100 degrees per second

protected:
    void OnUpdate() override;
    DESCRIBED(Rotator)
};

}  // namespace Utility
}  // namespace game
