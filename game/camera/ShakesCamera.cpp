#include "engine/base/Geometry.h"
#include "engine/base/Type.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/camera/AbstractCameraManager.h"
#include "game/common/CameraUtility.h"
#include "game/common/pools/AbstractPoolableElement.h"

namespace game {
namespace {

/// An explosion that shakes the picture when it appears, more strongly the nearer it is.
class ShakesCamera : public Component {
protected:
    void OnEnabled() override {
        const auto* element = Object().Get<AbstractPoolableElement>();
        if (element != nullptr && !element->IsActivated()) return;
        const Transform* eye = CameraUtility::GetCachedCamera();
        const auto* cameras = Scene::FindFirst<AbstractCameraManager>();
        if (eye == nullptr || cameras == nullptr) return;
        const float nearness = 1 - Distance(eye->Position(), GetTransform().Position()) / reach;
        if (nearness <= 0) return;
        // Shakes all cameras, as the view may be changing from one to the next, as it does after each shot.
        for (const ThirdPersonCameraContainer& container : cameras->CameraContainers) {
            if (container.Camera) container.Camera->Shake(strength * nearness, duration);
        }
    }

private:
    float strength = 2;  // 1: a heavy blow
    float reach = 40;    // m
    float duration = 0.6f;
    DESCRIBED(ShakesCamera)
};
DESCRIBE(ShakesCamera, strength, reach, duration)

}  // namespace
}  // namespace game
