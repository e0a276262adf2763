#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/SceneObject.h"

// Small components that authors put on scene objects.

namespace game {
using namespace engine;

enum class GraphicsDeviceType { OpenGLES3, Vulkan, Metal };
DESCRIBE_ENUM(GraphicsDeviceType, OpenGLES3, Vulkan, Metal)

/// Is only there where the picture is made in one of these ways.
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

/// Turns about another axis each time that it is switched on.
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

/// Turns steadily, also while the game is paused. There is another one for scenes.
class Rotator : public Component {
public:
    Vector3 direction{0, 0, 1};
    float speed = 1;  // 100 degrees per second

protected:
    void OnUpdate() override;
    DESCRIBED(Rotator)
};

}  // namespace Utility
}  // namespace game
